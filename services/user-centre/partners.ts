/*
 * Gives the employees of a partner company a coupon card, after checking their mobile number
 * against the partner's list.
 */
import type { CallContext, Calls } from '../core'
import { SmsType } from '../../src/constants/login'
import { Refusal } from '../core'
import { PARTNERS } from '../data/partners'

export const partnerCalls: Calls = {
  'api/thirduser/bind': bindEmployee,
  'api/member/getbindcode': ({ mobile, type }: { mobile: string, type: number }, { chain, requireMember }) => {
    requireMember()
    chain.sms.send(mobile, type)
  },
}

interface BindBody { appid: string, mobile: string, code: string, is_check: 0 | 1 }

function bindEmployee({ appid, mobile, code, is_check }: BindBody, { chain, requireMember }: CallContext) {
  const member = requireMember()
  const partner = PARTNERS.find(one => one.appid === appid)
  if (!partner)
    throw new Refusal('该企业暂未开通电子券', '240719')
  // A check only asks whether the partner takes part, so it ends before any code is needed or card
  // given.
  if (is_check)
    return
  // A number sent with the call has to be proved by a code; without one, the member's own number
  // is used.
  if (mobile)
    checkCode(chain, mobile, code)
  if (!partner.employees.includes(mobile || member.mobile))
    throw new Refusal('员工手机号验证失败', '240717')
  const coupon = partner.coupon()
  // Repeating the call succeeds but adds no second card with the same number.
  if (!member.cards.some(({ card_no }) => card_no === coupon.card_no))
    member.cards.push(coupon)
}

function checkCode({ sms }: CallContext['chain'], mobile: string, code: string) {
  try {
    sms.check(mobile, SmsType.BIND_PARTNER, code)
  }
  catch {
    // Replaces whatever error the check threw with one that carries this call's own code.
    throw new Refusal('验证码错误', '100033')
  }
}
