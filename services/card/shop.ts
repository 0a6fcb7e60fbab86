import type { ElectronicCardGoods, ElectronicCardListGoods, ElectronicCardTopic } from '../../src/api/gift-cards'
import type { CallContext, Calls } from '../core'
import type { GiftCardGoods } from '../data/gift-cards'
import { fileUrl, Refusal } from '../core'
import { CARD_RULES, CARD_SCENES, CARD_SHOPS, GIFT_CARDS, giftCardById, piecesLeft } from '../data/gift-cards'
import { goodsPicture } from './records'

/** What the gift-card shop shows, to guests too. */
export const cardShopCalls: Calls = {
  'api/voucher/scenedecode': decodeScene,
  'api/topic/index': getTopic,
  'api/goods/detail': getGoods,
  'api/index/getcarddata': ({ company_id }: { company_id: string }) => ({ card_rule: CARD_RULES[company_id] ?? null }),
}

const TOPIC_OVER = '153005'

function decodeScene({ scene }: { scene: string }) {
  if (!Object.hasOwn(CARD_SCENES, scene))
    throw new Refusal('二维码已失效')
  return CARD_SCENES[scene]
}

function specsOf({ series }: GiftCardGoods, { chain }: CallContext) {
  return GIFT_CARDS.filter(one => one.series === series).map(goods => ({
    goods_id: goods.goods_id,
    cart_id: '',
    face_value: goods.face,
    retail_price: goods.price.toFixed(2),
    quantity: piecesLeft(goods, chain.members.all, chain.clock.now()),
  }))
}

function goodsFields(goods: GiftCardGoods, context: CallContext) {
  const { goods_id, company_id, name, price, market, isForManyOrders, label } = goods
  return {
    goods_id,
    company_id,
    name,
    desc: isForManyOrders ? '门店与线上通用，可分多次使用' : '一次用完，不找零',
    pic_url: goodsPicture(context, goods_id),
    retail_price: price.toFixed(2),
    market_price: market?.toFixed(2),
    quantity: piecesLeft(goods, context.chain.members.all, context.chain.clock.now()),
    label,
    specs_list: specsOf(goods, context),
  }
}

function listRecord(goods: GiftCardGoods, context: CallContext): ElectronicCardListGoods {
  const fields = goodsFields(goods, context)
  return { ...fields, key_id: `card-${goods.goods_id}`, is_lack: fields.quantity === 0 ? 1 : 0, cart_num: 0 }
}

function getTopic({ topic_id }: { topic_id: string }, context: CallContext): ElectronicCardTopic {
  // Without a topic, the chain's own shop is shown.
  const id = topic_id || '901'
  if (!Object.hasOwn(CARD_SHOPS, id))
    throw new Refusal('活动已结束', TOPIC_OVER)
  const { name, style, video, blocks } = CARD_SHOPS[id]
  const file = (path: string) => fileUrl(context.headers, path)
  return {
    topic: {
      name,
      css_style: style,
      bkg_color: '#C8321E',
      font_color: '#C8321E',
      top_pic_url: file('xcx/gift-cards/shop-header.png'),
      bottom_pic_url: file('xcx/gift-cards/shop-footer.png'),
      video: video && file(video),
    },
    category: blocks.map(([category_name, css_style, ids], at) => {
      const goods = ids.map(goods_id => listRecord(giftCardById(goods_id)!, context))
      const isInColumns = style === '2' && !css_style
      return {
        topic_category_id: `${id}${at + 1}`,
        category_name,
        css_style,
        pic_url: file('xcx/gift-cards/block.png'),
        banner_url: at ? '' : file('xcx/gift-cards/banner.png'),
        ...(isInColumns
          ? { left_list: goods.filter((_, place) => place % 2 === 0), right_list: goods.filter((_, place) => place % 2) }
          : { list: goods }),
      }
    }),
  }
}

function getGoods({ goods_id }: { goods_id: string }, context: CallContext): ElectronicCardGoods {
  const goods = giftCardById(goods_id)
  if (!goods)
    throw new Refusal('礼卡不存在')
  const fields = goodsFields(goods, context)
  return {
    ...fields,
    pic_url_more: [fields.pic_url, fileUrl(context.headers, 'xcx/gift-cards/envelope.png'), ''],
    pic_url_share: fields.pic_url,
    is_sold_online: goods.isOffShelf ? 0 : 1,
    explain: {
      use_mode: `<p><strong>使用方式</strong></p><p>下单时在“支付方式”中勾选礼卡，或在门店出示会员码。</p><img src="${fileUrl(context.headers, 'xcx/gift-cards/block.png')}">`,
      use_protocol: '本卡不记名、不挂失、不兑现，有效期三年。',
      privacy_and_security: '请勿向陌生人购买或转让礼卡，谨防诈骗。',
    },
  }
}
