import { sendSmsVerifyCode } from '@/api/user-centre'
import { SmsType } from '@/constants/login'
import { envelopeOf } from '@/utils/request/answer'
import { InputCodeMode } from './login-pages'

const SMS_TYPES = {
  [InputCodeMode.LOGIN]: SmsType.LOGIN,
  [InputCodeMode.BIND_MOBILE]: SmsType.BIND_MOBILE,
}

const NOT_SENT = '发送验证码失败，请稍后重试'

/** Sends an SMS code. Answers why there is none, in words for the customer; nothing when it is on its way. */
export async function sendCode(mobile: string, mode: InputCodeMode): Promise<string> {
  try {
    return await sendSmsVerifyCode(mobile, SMS_TYPES[mode]) ? '' : NOT_SENT
  }
  catch (error) {
    console.error(error)
    return envelopeOf(error).errmsg || NOT_SENT
  }
}
