/*
 * Tells members how to earn energy and lists what they have earned. The tasks are a fixed table
 * that guests can read as well, while the records need a member.
 */
import type { CallContext, Calls } from '../core'
import { fileUrl } from '../core'
import { pageOf } from '../records'

export const energyCalls: Calls = {
  'api/user/energyconfig': getTasks,
  'api/user/energylist': getRecords,
}

/**
 * The order within a row matters, because getTasks takes the values apart by position. The last
 * one is the file name of the icon.
 */
const TASKS: [type: string, title: string, desc: string, action: string, picture: string][] = [
  ['consumption_preference', '完善喜好', '+20元气值', '去完善', 'clipboard'],
  ['shopping_consumption', '购物消费', '每消费1元+1元气值', '去购物', 'shopping-cart'],
  ['multiple_consumption', '多次消费', '每月满4单+40元气值', '去购物', 'shopping-bags'],
  ['product_review', '评价商品', '每条+5元气值', '去评价', 'memo'],
  ['product_share', '分享商品', '每次+2元气值', '去分享', 'megaphone'],
  ['invite_friend', '邀请好友', '好友入会+50元气值', '去邀请', 'party-popper'],
]

/** The ways in which members earn energy. */
function getTasks(_: object, { headers, member }: CallContext) {
  // Only the task about tastes can be reported as finished, once 'tastes' is in the member's done.
  // For guests it stays 0.
  return TASKS.map(([type, title, desc, action_text, picture]) => ({
    type,
    title,
    desc,
    desc_text: desc,
    other_desc: type === 'consumption_preference' ? '再答3题，涨20元气值' : '',
    icon: fileUrl(headers, `xcx/category/${picture}.png`),
    action_text,
    is_limit_reached: type === 'consumption_preference' && member?.done.has('tastes') ? 1 : 0,
  }))
}

const PAGE_SIZE = 20

/** The newest records come first. */
function getRecords({ page = 1 }: { page?: number }, { requireMember }: CallContext) {
  // Sorting works in place, so it is done on a copy and leaves the member's own list in its order.
  const records = [...requireMember().energyMoves].sort((one, other) => other.at - one.at)
  return { list: pageOf(records, { page, count: PAGE_SIZE }).map(({ title, value, at }) => ({ title, value, created_time: String(at) })) }
}
