/*
 * Builds the page of a goods from two halves: detailOf gives what depends on the viewer, such as
 * prices, batches and the number in the cart, and storyOf adds pictures, facts, reviews and
 * recipes. getDetail joins both for one goods, while getDetails gives only the first half for
 * several. The viewer is made once per call and passed down. shareGoods stands apart and only
 * records that a member has shared something.
 */
import type { CallContext } from '../core'
import type { Goods } from '../data/goods'
import type { Viewer, ViewFields } from './viewer'
import { fileUrl, Refusal } from '../core'
import { dayName, endOfDay } from '../data/days'
import { Business } from '../data/goods'
import { NUTRIENT_HEADING, STORIES } from '../data/goods-stories'
import { TEST_OFFERS } from '../data/offers'
import { Activity, PROMOTIONS } from '../data/promotions'
import { RECIPES } from '../data/recipes'
import { portionsLeft } from '../data/taste-tests'
import { recipeCard } from './cookbook'
import { goodsPicture, goodsRecord, propertiesOf } from './goods-record'
import { goodsReviewSummary } from './reviews'
import { viewerOf } from './viewer'

/** The first letter of former ids: goods that are booked ahead used to have a shop and ids of their own. */
const FORMER_ID = 'B'

interface DetailFields extends ViewFields { goods_id?: string, code?: string, minibook_goods_id?: string }

export function getDetail({ goods_id, code, minibook_goods_id, ...fields }: DetailFields, context: CallContext) {
  // byId is called without its object here, so it must not depend on `this`.
  const { all, byId } = context.chain.goods
  // An id comes first, then a code, then a former id. A former id matches only goods that can be
  // booked: 'B123' finds the one with goods_id 123.
  const goods = goods_id
    ? byId(goods_id)
    : all.find(one => code ? one.code === code : one.booking && `${FORMER_ID}${one.goods_id}` === minibook_goods_id)
  if (!goods)
    throw new Refusal('商品已下架')
  return { ...detailOf(goods, viewerOf(context, fields)), ...storyOf(goods, context) }
}

export function getDetails({ goods_id, ...fields }: ViewFields & { goods_id: string[] }, context: CallContext) {
  const viewer = viewerOf(context, fields)
  // Unknown ids turn into an empty list, which flatMap removes. So the answer can be shorter than
  // the request, but it keeps its order.
  return goods_id.flatMap(id => context.chain.goods.byId(id) ?? []).map(goods => detailOf(goods, viewer))
}

/** The record of a goods with its sizes, preparations and batches, and how many more pieces can be added. */
function detailOf(goods: Goods, viewer: Viewer) {
  const record = goodsRecord(goods, viewer)
  const { sizesOf, batchesOf } = viewer.chain.goods
  const batches = batchesOf(goods)
  // The order of the spreads matters: batchPrice comes after the record to replace its prices.
  // goods_quantity stops at 0, so a stock of 5 with 7 pieces in the cart gives 0, not -2. A single
  // batch leaves nothing to choose, so the list stays empty then.
  return {
    ...record,
    specs_list: goods.spu_id
      ? sizesOf(goods).map(one => ({ goods_id: one.goods_id, pic_url: goodsPicture(viewer.headers, one), specs_name: one.size }))
      : [],
    property_list: propertiesOf(goods),
    ...batchPrice(goods),
    temporary_goods: batches.length > 1 ? batches.map(one => batchChoice(one, viewer)) : [],
    goods_quantity: Math.max(0, goods.stock - record.cart_num),
    ...(goods.flash && { is_start: 1, end_time: endOfDay(viewer.chain.clock.now()) }),
  }
}

/** The lower price of a batch that expires soon is its own `retail_price`, not a promotion. */
function batchPrice({ batchOf, promotion, retail }: Goods) {
  // With a retail price of 12 and a promotion of 6.9, this gives '6.90' as retail_price and
  // '12.00' as market_price. The undefined promotion_price is needed to overwrite the one in the
  // record. For a goods that isn't such a batch, nothing is spread.
  return batchOf && { retail_price: promotion?.toFixed(2), market_price: retail.toFixed(2), promotion_price: undefined, promotion_label: [] }
}

/** One of the batches to choose from. Only one that expires soon has a name, which tells its date. */
function batchChoice(batch: Goods, { chain }: Viewer) {
  // Without endsIn the batch counts as ending today.
  const { goods_id, batchOf, endsIn = 0, stock } = batch
  return {
    goods_id,
    retail_price: (batchOf ? batch.promotion : batch.retail)?.toFixed(2),
    specs_name: batchOf ? `${dayName(chain.clock.now(), endsIn)}到期` : '',
    is_lack: stock ? 0 : 1,
  }
}

/** What the page of a goods tells about it, such as pictures, facts, reviews and recipes. */
export function storyOf(goods: Goods, context: CallContext) {
  const { headers, chain } = context
  const { name, size, picture, storage, business, isOwnBrand, parent_id } = goods
  const department = chain.goods.categories.find(one => one.category_id === parent_id)?.name ?? ''
  // A department may have no story. Then the texts that come from it stay empty and
  // evaluation_info is left out.
  const story = STORIES[department]
  const pageFile = (path: string) => fileUrl(headers, `xcx/goods-page/${path}`)
  // Picture names may contain colons, which file names replace by underscores, just as
  // goodsPicture does.
  const look = picture.replaceAll(':', '_')
  // The space after the name makes it match as a whole word: '番茄' fits '番茄 500g' but not '番茄酱
  // 200g'.
  const recipes = RECIPES.filter(recipe => recipe.goods.some(one => name.startsWith(`${one} `)))
  const film = [pageFile('dish.mp4')]
  // Facts without a value are dropped when category_prop_list is built, so no empty row appears.
  const facts = { 规格: size, 储存方式: storage, 产地: story?.origin, 保质期: story?.keeps }

  return {
    pic_url_more: [goodsPicture(headers, goods), pageFile(`table/${look}.png`), pageFile(`basket/${look}.png`)],
    video_short: department === '海鲜水产' ? film : [],
    video_long: recipes.length ? film : [],
    pic_url_detail: [pageFile(`promise/${look}.png`), pageFile(`delivery.png`)],
    tm_file_list: [],
    sellpoint_summary: story?.sellpoint ?? '',
    goods_type_text: story ? '食品' : '',
    ingredient: story?.ingredients ?? '',
    nutrient: story?.nutrients ? [NUTRIENT_HEADING, ...story.nutrients] : [],
    category_prop_list: Object.entries(facts).flatMap(([prop_name, prop_value]) => prop_value ? { prop_name, prop_value } : []),
    security_pic_url: storage ? pageFile('safe.png') : '',
    security_slogan: storage ? '每批检测，放心下锅' : '',
    goods_resport: isOwnBrand ? [pageFile(`certificate/${goods.code}-1.png`), pageFile(`certificate/${goods.code}-2.png`)] : [],
    refund_msg: '坏果包赔 · 售后无忧',
    open_refund_msg: '收货后24小时内，如有腐坏或与描述不符，可在订单中申请售后，核实后原路退款。',
    delivery_fee_desc: business === Business.Nationwide ? '快递订单满59元包邮' : '',
    label_tips: '',
    ...(story && { evaluation_info: goodsReviewSummary(goods, context) }),
    cook_book_list: recipes.map(recipe => recipeCard(recipe, context)),
    try_activity: trialOf(goods, chain),
    wechat_banner: storage === '冷冻' ? pageFile('rankings.png') : '',
    wechat_link: storage === '冷冻' ? '/pages/rank/index' : '',
    brand_introduction: isOwnBrand ? '&lt;p&gt;&lt;strong&gt;禾岚自有品牌&lt;/strong&gt;&lt;/p&gt;&lt;p&gt;从田间到货架，每一步都有我们的人看着。&lt;/p&gt;' : '0',
    price_description: '<p><strong>价格说明</strong></p><p>划线价为商品的参考价，并非原价；实际成交价以下单时为准。</p>',
  }
}

function trialOf({ goods_id, name, h6_uuid }: Goods, chain: CallContext['chain']) {
  const trial = TEST_OFFERS[name]
  const id = PROMOTIONS.find(({ activity }) => activity === Activity.TasteTest)?.id
  // The used number is what is no longer left: of 30 portions with 12 left, 18 are used. Without a
  // trial the answer is an empty list, not null.
  return trial ? { all_quantity: trial.portions, used_quantity: trial.portions - portionsLeft(trial, goods_id, chain), h6_uuid, try_activity_id: id } : []
}

/** Thanks members when they share a goods for the first time. */
export function shareGoods({ h6_uuid }: { h6_uuid: number }, { member, chain }: CallContext) {
  if (!chain.goods.byUuid(h6_uuid))
    throw new Refusal('商品已下架')
  // The title must be worked out before the share is recorded, or it would be empty even the first
  // time. Guests get no title, and nothing is recorded for them.
  const title = member && !member.done.has('shared a goods') ? '谢谢分享，好味道越传越远~' : ''
  member?.done.add('shared a goods')
  return { title }
}
