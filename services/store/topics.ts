/*
 * Serves theme pages: the head of a topic, its goods in parts, the coupon it gives away, the zone
 * of first-order prices and the banners of a store that opens soon. The page and its parts share
 * one lookup that refuses an unknown topic. The page and the coupon call share a mark in the
 * member's `done` set: taking the coupon writes it, and the page reads it to show the coupon as
 * taken. Goods pass `isSold` before they become records, so the store and delivery type in the
 * call decide what is listed.
 */
import type { CallContext, Calls } from '../core'
import type { Topic, TopicPart } from '../data/topics'
import type { Viewer, ViewFields } from './viewer'
import { fileUrl, Refusal } from '../core'
import { newCoupon } from '../data/coupons'
import { State } from '../data/stores'
import { goodsRecord } from './goods-record'
import { isSold, viewerOf } from './viewer'

/** Pages about a theme, each with its goods. */
export const specialTopicCalls: Calls = {
  'api/topic/topic': getTopic,
  'api/topic/index': getParts,
  'api/voucher/qzsendcoupon': takeCoupon,
  'api/promotionrule/promotionzone': getFirstPurchaseZone,
  'api/store/openinginfo': getOpening,
}

interface TopicFields extends ViewFields { topic_id: string }

/**
 * Throws instead of returning nothing, so callers can use the topic without a check of their own.
 */
function findTopic({ topic_id }: TopicFields, { chain }: CallContext) {
  const topic = chain.topics.byId(topic_id)
  if (!topic)
    throw new Refusal('活动已结束', '153005')
  return topic
}

/**
 * Needs nothing but `headers` from its first argument, so a `CallContext` and a `Viewer` both fit.
 * Topic 12 with the name `top` gives `xcx/topic/12/top.png`.
 */
const pictureOf = ({ headers }: Pick<CallContext, 'headers'>, { id }: Topic, name: string) => fileUrl(headers, `xcx/topic/${id}/${name}.png`)
/**
 * Written by `takeCoupon` and read by `getTopic`, so both have to build it here. If the wording
 * changes, marks already stored no longer match and the coupon can be taken again.
 */
const couponMark = ({ id }: Topic) => `topic coupon ${id}`

function getTopic(fields: TopicFields, context: CallContext) {
  const topic = findTopic(fields, context)
  const { head, style, colour, adverts = [], coupon, business, hasFilm, hasNoSharePicture } = topic
  // Works without a member too, and `has_coupon` is then 0. The coupon fields and the business
  // type are left out entirely when the topic has none, because spreading `undefined` adds
  // nothing. `coupon_id` is the topic's own id, which is what `takeCoupon` looks up as
  // `voucher_id`.
  return {
    name: head.name,
    css_style: style,
    bkg_color: colour,
    font_color: '',
    top_pic_url: pictureOf(context, topic, 'top'),
    video: hasFilm ? fileUrl(context.headers, 'xcx/goods-page/dish.mp4') : '',
    ad_data: {
      related_topic_pic_url: '',
      list: adverts.map(({ id, path }) => ({ ad_img_url: fileUrl(context.headers, `xcx/topic/adverts/${id}.png`), path, path_url: '', appid: '' })),
    },
    has_coupon: context.member?.done.has(couponMark(topic)) ? 1 : 0,
    ...(coupon && {
      coupon_id: topic.id,
      coupon_pic_url: pictureOf(context, topic, 'coupon'),
      coupon_has_picurl: pictureOf(context, topic, 'coupon-taken'),
    }),
    bottom_pic_url: pictureOf(context, topic, 'bottom'),
    share_pic_url: hasNoSharePicture ? '' : pictureOf(context, topic, 'share'),
    ...(business && { default_business_type: business }),
  }
}

function getParts(fields: TopicFields, context: CallContext) {
  const topic = findTopic(fields, context)
  const viewer = viewerOf(context, fields)
  return { category: topic.parts.map((part, at) => partRecord(topic, part, at, viewer)) }
}

/**
 * `at` counts from 0, but the id counts from 1: the first part of topic 12 has the id `12-1` and
 * the picture `part-0`. A part whose goods are all filtered out still appears, with an empty list.
 */
function partRecord(topic: Topic, { name, layout, goods, banner }: TopicPart, at: number, viewer: Viewer) {
  return {
    topic_category_id: `${topic.id}-${at + 1}`,
    category_name: name,
    css_style: layout,
    pic_url: pictureOf(viewer, topic, `part-${at}`),
    banner_url: banner ? fileUrl(viewer.headers, `xcx/topic/adverts/${banner.id}.png`) : '',
    path: banner?.path ?? '',
    path_url: '',
    appid: '',
    list: goods.filter(one => isSold(one, viewer)).map(one => goodsRecord(one, viewer)),
  }
}

function takeCoupon({ voucher_id }: { voucher_id: string }, { chain, requireMember }: CallContext) {
  const member = requireMember()
  const topic = chain.topics.byId(voucher_id)
  // Covers both an unknown topic and a topic that gives no coupon.
  if (!topic?.coupon)
    throw new Refusal('优惠券已抢光')
  if (member.done.has(couponMark(topic)))
    throw new Refusal('您已领取过该优惠券')
  // This mark alone limits a member to one coupon per topic, so whatever happens later to the
  // entry in `member.coupons` doesn't matter to the check above.
  member.done.add(couponMark(topic))
  member.coupons.push(newCoupon([`${topic.head.name}专享券`, 1, ...topic.coupon], 7))
  return 1
}

/** The goods that are cheaper for a first order, each with its category. */
function getFirstPurchaseZone(fields: ViewFields, context: CallContext) {
  const viewer = viewerOf(context, fields)
  const { categories, all } = context.chain.goods
  return all.filter(one => one.promotion && isSold(one, viewer)).map((one) => {
    // The position in `categories` becomes the sort order, counted from 1 and sent as a string:
    // index 2 gives "3". The name is read by the same index, so each listed goods needs a
    // `parent_id` that occurs in `categories`.
    const place = categories.findIndex(({ category_id }) => category_id === one.parent_id)
    return { ...goodsRecord(one, viewer), category_id: one.parent_id, category_name: categories[place].name, category_orderby: String(place + 1) }
  })
}

/**
 * In seconds, to match the Unix seconds below.
 */
const DAY = 86_400

/** The banners that announce the opening of a store. Empty unless the store is about to open. */
function getOpening({ store_id }: { store_id: string }, { chain, headers }: CallContext) {
  const store = chain.stores.byId(store_id)
  // An unknown store gives `undefined` here and so gets the empty answer too.
  if (store?.state !== State.Pending)
    return { opening_banner: [] }
  // The current moment, not midnight, so the period moves along with each call. At 1700000000 it
  // runs from 1699913600 to 1701728000.
  const today = Math.floor(chain.clock.now().getTime() / 1000)
  return {
    opening_banner: ['opening-1', 'opening-2'].map(name => fileUrl(headers, `xcx/topic/${name}.png`)),
    opening_banner_start_date: String(today - DAY),
    opening_banner_end_date: String(today + 20 * DAY),
  }
}
