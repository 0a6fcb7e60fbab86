import type { CallContext, Calls } from '../core'
import type { Goods } from '../data/goods'
import type { Order } from '../data/orders'
import type { ViewFields } from './viewer'
import { fileUrl } from '../core'
import { LineType } from '../data/carts'
import { Mode } from '../data/stores'
import { TASTE_FRESH_BILL } from './goods-offers'
import { goodsRecord } from './goods-record'
import { viewerOf } from './viewer'

/** The page of the goods that newcomers try for less: each order opens the next step. */
export const tasteFreshCalls: Calls = {
  'api/tastefresh/index': getSteps,
}

enum StepState {
  Locked = 0,
  Open = 1,
  Ordered = 2,
}

const STEPS = [
  { name: '尝鲜第一步', colour: '#FFE3C2', text: '#B5470C', goods: 2 },
  { name: '越买越鲜', colour: '#D5F0E3', text: '#0B5E4A', goods: 2 },
  { name: '压轴好礼', colour: '#FBD7DC', text: '#A61D34', goods: 1 },
]

const MOST_RECOMMENDED = 18

function getSteps({ bill_id, ...fields }: ViewFields & { bill_id: string }, context: CallContext) {
  const { chain, headers, member } = context
  const viewer = viewerOf(context, fields)
  const ordered = (member?.orders ?? []).filter(({ canceled, taken }) => !canceled && taken.tastes)
  const isOver = String(bill_id) !== TASTE_FRESH_BILL || viewer.mode === Mode.Nationwide || (member && !member.tasteFreshTimes && !ordered.length)

  function stateOf(step: number) {
    if (step < ordered.length)
      return StepState.Ordered
    return step === ordered.length && member?.tasteFreshTimes !== 0 ? StepState.Open : StepState.Locked
  }

  function tasteRecord(goods: Goods, order?: Order) {
    const { price = 0 } = goods.tasteFresh ?? {}
    return {
      ...goodsRecord(goods, viewer),
      discount_amount: (goods.retail - price).toFixed(2),
      is_buy: order?.lines.some(({ goods_id, type }) => goods_id === goods.goods_id && type === LineType.TasteFresh) ? 1 : 0,
    }
  }

  const tasted = chain.goods.all.filter(({ tasteFresh }) => tasteFresh)
  return {
    bill: { bill_id, taste_fresh_name: '特价尝鲜', theme_color: '#FF8A4C', taste_fresh_banner: fileUrl(headers, 'xcx/taste-fresh/banner.png') },
    taste_free: isOver
      ? []
      : STEPS.map(({ name, colour, text, goods }, at) => ({
          name,
          name_color: colour,
          theme_color: text,
          subtitle_color: text,
          lock_subtitle: '每天1次，下单即享',
          unlock_subtitle: `完成第${at}单后解锁`,
          is_add_order: stateOf(at),
          list: tasted.splice(0, goods).map(one => tasteRecord(one, ordered[at])),
        })),
    prime_goods_list: chain.goods.all.filter(({ isOwnBrand, stock }) => isOwnBrand && stock).slice(0, MOST_RECOMMENDED).map(one => goodsRecord(one, viewer)),
  }
}
