import { expect, it } from 'vitest'
import { getGoodsLayout } from './goods-layout'

it.each([
  ['0', 20, 'two columns'],
  ['411', 1, 'rows'],
  ['412', 20, 'two columns'],
  [' 413', 2, 'three columns'],
  ['422', 6, 'two columns'],
  ['422', 7, 'band'],
])('lays out style %s with %i goods in %s', (style, count, layout) => {
  expect(getGoodsLayout(style, count)).toBe(layout)
})
