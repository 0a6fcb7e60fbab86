import { SmsType } from '@/constants/login'
import { userCenterClient } from '@/utils/request/request'

interface PartnerBindBody {
  /** Identifies the partner company. Comes from the link that opened the page. */
  appid: string
  /** The mobile number that the partner knows of its employee; empty if it is the member's own. */
  mobile: string
  code: string
  /** 1: only checks whether the partner offers e-coupons here, and binds nothing. */
  is_check: 0 | 1
}

/** Gives the member the e-coupons that a partner company has for its employees. */
export const bindPartner = (body: PartnerBindBody) => userCenterClient.write('api/thirduser/bind', body)

export const sendPartnerCode = (mobile: string) => userCenterClient.post('api/member/getbindcode', { mobile, type: SmsType.BIND_PARTNER })
