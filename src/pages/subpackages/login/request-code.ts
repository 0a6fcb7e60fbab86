import { sendSmsVerifyCode } from '@/api'
import { SmsType } from '@/constants/login'
import { envelopeOf } from '@/utils/request/answer'
import { InputCodeMode, openCodePage } from './login-pages'

export const SMS_TYPES = {
  [InputCodeMode.LOGIN]: SmsType.LOGIN,
  [InputCodeMode.BIND_MOBILE]: SmsType.BIND_MOBILE,
}

/** Sends an SMS code and opens the page that takes it; answers why there is none. */
export async function requestCode(mobile: string, mode: InputCodeMode): Promise<string | undefined> {
  try {
    if (await sendSmsVerifyCode(mobile, SMS_TYPES[mode]))
      openCodePage(mobile, mode)
  }
  catch (error) {
    console.error(error)
    return envelopeOf(error).errmsg || '发送验证码失败，请稍后重试'
  }
}
