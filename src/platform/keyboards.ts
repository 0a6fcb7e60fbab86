import { isApp } from './build'

/** For mobile numbers. WeChat brings up letters for the phones' own type. */
export const MOBILE_KEYBOARD = isApp ? 'tel' : 'number'
