import { sendSmsVerifyCode } from '@/api/user-centre'
import { SmsType } from '@/constants/login'
import { envelopeOf } from '@/utils/request/answer'
import { InputCodeMode } from './login-pages'

const SMS_TYPES = {
  [InputCodeMode.LOGIN]: SmsType.LOGIN,
  [InputCodeMode.BIND_MOBILE]: SmsType.BIND_MOBILE,
}

const NOT_SENT = '发送验证码失败，请稍后重试'

/** Sends an SMS code. If that fails, returns the reason as a text for the customer; otherwise an empty text. */
export async function sendCode(mobile: string, mode: InputCodeMode): Promise<string> {
  try {
    return await sendSmsVerifyCode(mobile, SMS_TYPES[mode]) ? '' : NOT_SENT
  }
  catch (error) {
    console.error(error)
    return envelopeOf(error).errmsg || NOT_SENT
  }
}
