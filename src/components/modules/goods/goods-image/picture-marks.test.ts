/*
 * Checks the text over a goods' picture and the label in its corner, each against a table of
 * partial goods records.
 */
import type { GoodsItem } from '@/api/goods'
import { expect, it } from 'vitest'
import { getCornerLabel, getMaskText } from './picture-marks'

/**
 * A stock rate of 0 means sold out here, but an undefined one doesn't, as the last row of the
 * first table shows.
 */
const FLASH_SALE = { temp_type: 5, less_quantity_rate: 0 }

it.each<[string, Partial<GoodsItem>]>([
  ['', { is_lack: 0 }],
  ['补货中', { is_lack: 1 }],
  ['已抢光', FLASH_SALE],
  ['已抢光', { ...FLASH_SALE, is_lack: 1 }],
  ['', { ...FLASH_SALE, temporary_goods_id: '2' }],
  ['', { ...FLASH_SALE, less_quantity_rate: undefined }],
])('masks the picture with "%s" for %j', (text, goods) => {
  expect(getMaskText({ goods_id: '1', ...goods })).toBe(text)
})

// The rows with several fields fix the precedence: '晋升礼' wins over '测评', which wins over the
// near-expiry title. A bill_id of '0' counts as none.
it.each<[string | undefined, Partial<GoodsItem>]>([
  [undefined, { cart_type: 1 }],
  [undefined, { cart_type: 8, bill_id: '0' }],
  ['赠品', { cart_type: 3 }],
  ['晋升礼', { cart_type: 3, source_type: 1 }],
  ['晋升礼', { cart_type: 8, bill_id: 5, try_activity_id: '1' }],
  ['测评', { cart_type: 2, try_activity_id: '1', expires_promotion_type_title: '临期' }],
  ['临期', { cart_type: 2, expires_promotion_type_title: '临期' }],
])('labels the corner %s for %j', (text, goods) => {
  expect(getCornerLabel({ goods_id: '1', ...goods })?.text).toBe(text)
})
