/*
 * Answers three calls with texts and pictures of the member programme. The agreements and rules
 * are fixed texts; the landing page also uses the request's headers for its picture addresses and
 * the member for a score.
 */
import type { CallContext, Calls } from '../core'
import { fileUrl } from '../core'
import { usablePoints } from '../data/accounts'

export const programmeCalls: Calls = {
  'api/advert/getservicelist': getAgreements,
  'api/user/energylandingpage': getLandingPage,
  'api/user/energyrules': getRules,
}

/**
 * A clause gets its number from its place in this list, so inserting one renumbers those after it.
 */
const CLAUSES = [
  '您在禾岚食品登记资料并同意本协议后，成为禾岚会员，无需付费。',
  '会员等级由元气值决定。元气值来自购物、评价、分享和邀请好友。',
  '积分与优惠仅限本人使用，不能转让或兑换现金。',
  '您可以随时在「设置」中注销账号，会员权益同时终止。',
]

/** What every member agrees to. */
export const MEMBER_AGREEMENT = CLAUSES.map((clause, at) => `<p>${at + 1}. ${clause}</p>`).join('')

function getAgreements() {
  return [
    { name: '《会员服务协议》', ueditor: MEMBER_AGREEMENT },
    { name: '《个人信息保护规则》', ueditor: '您填写的资料只用于会员服务和生日礼，不会提供给他人。' },
  ]
}

/** A page of pictures, one under the other. */
function getLandingPage(_: object, { headers, member }: CallContext) {
  // Guests may open this page too, so a missing member yields a pending score of 0. For a member
  // it is the part of the score that isn't usable yet: 120 with 100 usable gives 20.
  const picture = (name: string) => fileUrl(headers, `xcx/member/landing-${name}.png`)
  return {
    pending_unlock_score: member ? member.score - usablePoints(member) : 0,
    landing_pages: [
      { pic_url: picture('benefits'), jump_url: '/pages/subpackages/member-benefits/index', sort: 3, is_button: false, show_score: 0 },
      { pic_url: picture('title'), jump_url: '', sort: 1, is_button: false, show_score: 0 },
      { pic_url: picture('points'), jump_url: '', sort: 2, is_button: false, show_score: '1' },
      { pic_url: picture('button'), jump_url: '', sort: 4, is_button: true, show_score: 0 },
    ],
  }
}

function getRules() {
  return { rule_desc: '<h3>元气值怎么来</h3><p>购物、评价、分享、邀请好友都能涨元气值。</p><h3>等级怎么升</h3><p>青禾会员满500元气值升为银穗会员，满2000升为金穗会员，满6000升为丰年会员。</p><h3>等级保护</h3><p>新等级有30天保护期，期间不会降级。</p>' }
}
