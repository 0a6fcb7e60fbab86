import { randomInt } from 'node:crypto'
import { SmsType } from '../../src/constants/login'
import { Refusal } from '../refusals'

const LIFETIME = 5 * 60_000

/** Sends codes by SMS, each for one `SmsType`. No phone receives them: they are written to the services' log. */
export function createSms(log: (line: string) => void) {
  const sent = new Map<string, { code: string, until: number }>()

  function isRight(mobile: string, purpose: number, code: string) {
    const last = sent.get(`${purpose} ${mobile}`)
    return last?.code === code && last.until >= Date.now()
  }

  return {
    send(mobile: string, purpose: number) {
      if (!/^1[3-9]\d{9}$/.test(mobile))
        throw new Refusal('请输入正确的手机号码')
      const code = String(randomInt(100_000, 1_000_000))
      sent.set(`${purpose} ${mobile}`, { code, until: Date.now() + LIFETIME })
      log(`SMS to ${mobile}: ${code}`)
    },
    /** Checks a code without using it up. */
    isRight,
    /** Refuses a code that is wrong or expired. A right one is used up. */
    check(mobile: string, purpose: number, code: string) {
      if (!isRight(mobile, purpose, code))
        throw new Refusal('验证码错误或已过期')
      sent.delete(`${purpose} ${mobile}`)
    },
    /** The code that a customer would read on the phone. */
    codeFor: (mobile: string, purpose: number = SmsType.LOGIN) => sent.get(`${purpose} ${mobile}`)?.code,
  }
}
