import { expect, it } from 'vitest'
import { isId, isSameId, isSet, numberOr, toDecimal } from './numeric'

it.each([0, '0', '0.00', '', null, undefined, false])('takes %j for not set', (value) => {
  expect(isSet(value)).toBe(false)
})

it.each([1, '1', '0.01', -1, 'A12', true])('takes %j for set', (value) => {
  expect(isSet(value)).toBe(true)
})

it('knows an id from the ways in which links and services name none', () => {
  expect(['1001', 7, 'spring-2026', '0', 0, '', 'undefined', 'null', null, undefined].filter(isId)).toEqual(['1001', 7, 'spring-2026'])
})

it('falls back where there is no number, not where there is a 0', () => {
  expect(['0.00', 0, '12', '', null, undefined, '暂无'].map(value => numberOr(99, value))).toEqual([0, 0, 12, 99, 99, 99, 99])
})

it('adds money to the cent', () => {
  expect(toDecimal('0.1').plus(toDecimal(0.2)).toFixed()).toBe('0.3')
})

it.each([
  ['12', 12, true],
  ['9007199254740993', '9007199254740992', false],
  [null, null, false],
  ['', undefined, false],
])('ids %j and %j: the same is %j', (one, other, isSame) => {
  expect(isSameId(one, other)).toBe(isSame)
})
