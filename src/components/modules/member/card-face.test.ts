import { expect, it } from 'vitest'
import { describeValidity, stampOf } from './card-face'

it.each([
  [{ error: '已过期', state: -11 }, 'card_expired'],
  [{ error: '非使用中', state: -11 }, 'card_back'],
  [{ error: '非使用中', state: 1 }, 'card_invalid'],
  [{ error: '已用完' }, 'card_invalid'],
])('stamps %o with %s', (card, stamp) => {
  expect(stampOf({ bind_id: '1', ...card })).toBe(stamp)
})

it.each([
  [{ start_time: 1767225600, end_time: '1798675200' }, '2026.01.01-2026.12.31'],
  [{ end_time: 1798675200 }, ''],
  [{ start_time: 'soon', end_time: 1798675200 }, ''],
])('reads %o as "%s"', (times, text) => {
  expect(describeValidity({ bind_id: '1', ...times })).toBe(text)
})
