import { expect, it } from 'vitest'
import { formatTastingPeriod } from './tasting-period'

it.each([
  ['2026-03-05', '2026-03-05 23:59:59', '3.5'],
  ['2026-03-05', '2026-03-09', '3.5-3.9'],
  ['2025-03-05', '2026-03-05', '3.5-3.5'],
  [null, '2026-03-09', ''],
  ['soon', '2026-03-09', ''],
])('from %s to %s: %s', (start_date, end_date, period) => {
  expect(formatTastingPeriod({ start_date, end_date })).toBe(period)
})
