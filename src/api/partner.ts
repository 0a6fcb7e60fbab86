import { SmsType } from '@/constants/login'
import { userCenterClient } from '@/utils/request/request'

interface PartnerBindBody {
  /** The partner's application. */
  appid: string
  /** The employee's number; empty: the member's own. */
  mobile: string
  code: string
  /** 1 only asks whether the partner may bind. */
  is_check: 0 | 1
}

/** Brings the e-coupons that a partner company gives its employees to the member. */
export const bindPartner = (body: PartnerBindBody) => userCenterClient.write('api/thirduser/bind', body)

export const sendPartnerCode = (mobile: string) => userCenterClient.post('api/member/getbindcode', { mobile, type: SmsType.BIND_PARTNER })
