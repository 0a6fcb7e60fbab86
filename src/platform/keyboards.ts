import { isApp } from './build'

/** The input type for mobile numbers. For `tel`, WeChat would show a keyboard with letters. */
export const MOBILE_KEYBOARD = isApp ? 'tel' : 'number'
