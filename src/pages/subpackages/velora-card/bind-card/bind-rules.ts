import { MOBILE_PATTERN } from '@/utils/format'

/** What the customer types, by the names of the form's fields. */
export interface BindFields {
  /** The card's channel number, or the identity document that is kept with the card. */
  code: string
  phone: string
  captcha: string
  number: string
  password: string
}

export type BindField = keyof BindFields

const CARD_NUMBER_LENGTHS = [16, 18]
export const CODE_LENGTH = 6

const RULES: Record<BindField, { isRight: (text: string) => boolean, message: string }> = {
  code: { isRight: text => text.length > 0, message: '请输入渠道/证件' },
  phone: { isRight: text => MOBILE_PATTERN.test(text), message: '请输入正确的手机号' },
  captcha: { isRight: text => text.length === CODE_LENGTH, message: '请输入6位验证码' },
  number: { isRight: text => CARD_NUMBER_LENGTHS.includes(text.length), message: '请输入16或18位卡号' },
  password: { isRight: text => text.length === CODE_LENGTH, message: '请输入6位密码' },
}

export const ELECTRONIC_FIELDS: BindField[] = ['code', 'phone', 'captcha']
export const PHYSICAL_FIELDS: BindField[] = ['number', 'password']

/** Returns the message for the first wrong field, or an empty text. Logs only the fields' names, not what was typed. */
export function findFault(fields: BindFields, names: BindField[]) {
  const wrong = names.filter(name => !RULES[name].isRight(fields[name]))
  if (wrong.length)
    console.warn('绑卡校验失败:', wrong.join())
  return wrong.length ? RULES[wrong[0]].message : ''
}
