import { expect, it } from 'vitest'
import { friendLink } from './links'
import { describeNeed, nameButton } from './offer-words'

const offer = { status: undefined, coupon_btn: 1, assistants_num: 3, real_assistants_num: 1, need_num: 2, assistants_condition: 1, order_amount: 0 }

it.each([
  [{}, '需邀请3位好友助力', '立即抢'],
  [{ assistants_condition: 2, order_amount: 10.5 }, '需邀请3位新用户下单 ，且实付金额≥10.5元', '立即抢'],
  [{ coupon_btn: 2 }, '还差2位好友助力', '继续邀请'],
  [{ coupon_btn: 2, status: 1 }, '已有1位好友助力', '继续邀请'],
  [{ status: 2 }, '已有1位好友助力', '查看详情'],
  [{ coupon_btn: 3, status: 2 }, '已有1位好友助力', '已抢光'],
])('says what an offer takes: %o', (more, need, button) => {
  expect([describeNeed({ ...offer, ...more }), nameButton({ ...offer, ...more })]).toEqual([need, button])
})

it.each([
  [{ boost_type: 1, assist_url: '' }, '/pages/activities/assist-activity/assist/index?boost_invite_id=7&invite_uid=u%261'],
  [{ boost_type: 2, assist_url: '/pages/fresh?bill_id=1' }, '/pages/fresh?bill_id=1&boost_invite_id=7&invite_uid=u%261'],
  [{ boost_type: 2, assist_url: '/pages/fresh' }, '/pages/fresh?boost_invite_id=7&invite_uid=u%261'],
])('leads friends where the offer wants them: %o', (invite, link) => {
  expect(friendLink(invite, 7, 'u&1')).toBe(link)
})
