import type { Numeric } from './numeric'
import dayjs from 'dayjs'
import Decimal from 'decimal.js'
import { appConfig } from '@/constants/app'
import { toNumber } from './numeric'
import 'dayjs/locale/zh-cn'

/** The locale of every date that the app shows. */
export const DATE_LOCALE = 'zh-cn'

/** A mainland mobile number, digits only. */
export const MOBILE_PATTERN = /^1[3-9]\d{9}$/

/** Matches only numbers that the networks have given out. For a number that is not checked by an SMS code. */
export const STRICT_MOBILE_PATTERN = /^1(?:3\d|4[014-9]|5[0-35-9]|6[25-7]|7[0-8]|8\d|9[0-35-9])\d{8}$/

/** Returns the number as text. Further decimals are cut off, not rounded. */
function cut(number: number, decimals: number) {
  return new Decimal(number).toDecimalPlaces(decimals, Decimal.ROUND_DOWN).toFixed()
}

export const getPriceInteger = (value: Numeric) => Math.trunc(toNumber(value))

/** The decimals with their point (".5"), empty for a whole number. */
export function getPriceDecimal(value: Numeric) {
  const [, decimals] = cut(toNumber(value), 2).split('.')
  return decimals ? `.${decimals}` : ''
}

/** Formats a number without its sign: where something is taken off, the page writes the minus itself. */
export const formatNumber = (value: Numeric, decimals = 2) => cut(Math.abs(toNumber(value)), decimals)

export const formatPrice = (value: Numeric) => formatNumber(value)

/** Describes a cost in money, points or both; empty if there is neither. `format` formats the money. */
export function describeCost(money: Numeric, points: Numeric, joint = '+', format: (money: Numeric) => string = formatPrice) {
  return [
    toNumber(money) > 0 ? `¥${format(money)}` : '',
    toNumber(points) > 0 ? `${toNumber(points)}积分` : '',
  ].filter(Boolean).join(joint)
}

export const cutText = (text: string, length: number) => text.length > length ? `${text.slice(0, length)}...` : text

/** Returns the picture's address in the size for goods lists, or that of a placeholder. */
export function getGoodsListImage(url?: string | null) {
  return `${url || `${appConfig.qiniuBucketURLPrefix}/xcx/V3/default-proimg.png`}-goods_list_v3`
}

export const getBannerImage = (url?: string | null) => url ? `${url}-banner` : ''

/** Formats Unix seconds in the phone's time zone by a pattern like "yyyy-MM-dd HH:mm". */
export function formatUnixTime(value: Numeric, pattern: string, { locale = dayjs.locale() } = {}) {
  const seconds = String(value ?? '').trim() === '' ? Number.NaN : Number(value)
  const time = dayjs(seconds * 1000).locale(locale)
  return time.isValid() ? time.format(pattern.replace(/y/g, 'Y').replace(/d/g, 'D')) : ''
}

export const formatDateTime = (value: Numeric) => formatUnixTime(value, 'yyyy/MM/dd HH:mm')
export const formatMonthDay = (value: Numeric) => formatUnixTime(value, 'MM月dd日')
export const formatWithLocale = (value: Numeric, pattern: string) => formatUnixTime(value, pattern, { locale: DATE_LOCALE })

export const displayFilters = {
  /** Hides the middle of a mobile number. */
  encryptPhone<Value>(value: Value) {
    return typeof value === 'string' && value.length === 11 ? `${value.slice(0, 3)}****${value.slice(-4)}` : value
  },
}
