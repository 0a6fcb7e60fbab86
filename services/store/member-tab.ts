import type { MemberAssets, OrderCounters, UpgradePopupInfo, UserCenterInfo } from '../../src/api/member-tab'
import type { CallContext, Calls } from '../core'
import type { Member } from '../data/members'
import { CouponStatus } from '../../src/constants/coupons'
import { OrderStatus } from '../../src/constants/order'
import { fileUrl } from '../core'
import { earnedPoints, expiringPoints } from '../data/accounts'
import { storedValueRecords } from '../data/card-records'
import { couponsOf } from '../data/coupon-account'
import { sum, toCents, toYuan } from '../data/money'
import { isUnderWay, statusOf } from '../data/order-progress'
import { isUnpaid, listTabOf } from '../data/orders'
import { RANKS } from '../data/ranks'

/** What the tab about the member shows. */
export const memberTabCalls: Calls = {
  'api/user/index': getMemberTab,
  'api/member/upgradepopup': tellOfNewLevel,
}

const REBATE_TAG = 999
/** The demo member who gets rebates, as staff of a public institution, and is also a supplier of the chain. */
const WELL_CONNECTED = 10003

const SERVICES = [
  { name: '微信会员卡', icon: 'wechat', path: '' },
  { name: '会员权益', icon: 'benefits', path: '/pages/subpackages/member-benefits/detail' },
  { name: '会员规则', icon: 'rules', path: '/pages/subpackages/member-benefits/rules' },
  { name: '人气榜单', icon: 'ranking', path: '/pages/rank/index' },
]

function getMemberTab(_: object, context: CallContext): UserCenterInfo {
  const member = context.requireMember()
  const picture = (name: string) => fileUrl(context.headers, `qorapp/member-tab/${name}.png`)
  return {
    score_card: assetsOf(member, context),
    superscript_info: countOrders(member, context),
    membership_service: SERVICES.map(({ name, icon, path }) => ({ name, pic_url: picture(icon), path, path_url: '', appid: '' })),
    light_medal: { pic_url_yes: member.rank > 1 ? picture('medal') : '', first_light: false },
    is_supplier: member.member_id === WELL_CONNECTED,
  }
}

/** What a member has to spend for each level in cities without the level programme, in yuan. */
const SPENT_FOR_LEVEL = 1000

function assetsOf(member: Member, { chain, headers }: CallContext): MemberAssets {
  const now = chain.clock.now()
  const { points, at } = expiringPoints(member, now)
  const level = Math.max(1, member.rank)
  const isHighest = level === RANKS.length - 1
  const reached = (level - 1) * SPENT_FOR_LEVEL
  return {
    score: member.score,
    member_balance: toYuan(sum(member.balances, ({ balance }) => toCents(balance))),
    coupon_num: couponsOf(member, now).filter(({ status }) => status === CouponStatus.NORMAL).length,
    card_num: storedValueRecords(member, now).filter(({ error }) => !error).length,
    current_level: level,
    tag_id: member.member_id === WELL_CONNECTED ? REBATE_TAG : 0,
    history_amount: member.rank ? reached + member.energy % SPENT_FOR_LEVEL : 0,
    current_level_score: reached,
    next_level: isHighest ? '' : level + 1,
    next_level_score: isHighest ? '敬请期待' : level * SPENT_FOR_LEVEL,
    expired_score: points,
    expired_score_time: at,
    before_expired_score: earnedPoints(member),
    score_rule_url: fileUrl(headers, 'xcx/imgs/points-rules.png'),
  }
}

function countOrders({ orders, uid }: Member, { chain }: CallContext): OrderCounters {
  const now = chain.clock.now()
  const listed = orders.filter(({ isDeleted }) => !isDeleted)
  // Orders that are paid together count as one until they are paid.
  const unpaid = listed.filter(order => isUnpaid(order) && order.order_id === order.checkoutId)
  const underWay = listed.filter(order => isUnderWay(order, now))
  return {
    pending_payment_num: unpaid.length,
    pending_payment_tab: unpaid.length ? listTabOf(unpaid[0]) : undefined,
    to_be_received_num: underWay.length,
    to_be_received_tab: underWay.length ? listTabOf(underWay[0]) : undefined,
    pending_evaluation_count: chain.evaluations.pendingOf(uid).length,
    after_sale_num: listed.filter(order => statusOf(order, now) === OrderStatus.REFUND_PROCESSING).length,
  }
}

/** Tells a member about a new level, only once. */
function tellOfNewLevel(_: object, { requireMember, headers }: CallContext): { upgrade_info: UpgradePopupInfo } {
  const member = requireMember()
  const { hasRisen, rank, energy } = member
  member.hasRisen = false
  return {
    upgrade_info: {
      has_popup: hasRisen,
      popup_image_url: hasRisen ? fileUrl(headers, 'xcx/member/upgrade-card.png') : '',
      title: hasRisen ? `恭喜您，升级为${RANKS[rank].rank_name}` : '',
      content: hasRisen ? `已有${energy}元气值` : '',
      button_text: hasRisen ? '查看权益' : '',
    },
  }
}
