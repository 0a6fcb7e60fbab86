import { expect, it, vi } from 'vitest'
import { createHost } from '../../../../tests/host'

async function load() {
  createHost()
  return import('./coupons')
}

it.each([
  [2, 0, 30, undefined, '满30可用'],
  ['2', 0, 0, undefined, '无门槛'],
  [2, 3, 20, 3, '满20减3'],
  [1, 10, 59, 10, '满59减10'],
  [1, 5, 0, 5, '现金券'],
])('describes a coupon of type %s over %s from %s on', async (coupon_type, amount, use_amount, face, condition) => {
  const { describeCoupon } = await load()
  expect(describeCoupon({ coupon_type, amount, use_amount })).toEqual({ amount: face, condition })
})

it.each([
  ['9.9', '30.00', 9, '满30减9.9'],
  ['0.00', 20, undefined, '满20可用'],
  [0, 0, undefined, '全场可用'],
  [5, 0, 5, '全场可用'],
])('describes a friend\'s coupon over %s from %s on', async (amount, use_amount, face, condition) => {
  const { describeGift } = await load()
  expect(describeGift({ amount, use_amount })).toEqual({ amount: face, condition })
})

it.each([
  ['/pages/cart/index?from=coupon', 'switchTab', '/pages/cart/index'],
  ['/pages/index/index', 'switchTab', '/pages/index/index'],
  ['', 'switchTab', '/pages/products/index'],
  [undefined, 'switchTab', '/pages/products/index'],
  ['/pages/products/detail/index?id=1', 'navigateTo', '/pages/products/detail/index?id=1'],
] as const)('spends a coupon of "%s"', async (page, how, url) => {
  const { goUseCoupon } = await load()
  const open = vi.spyOn(uni, how)
  goUseCoupon(page)
  expect(open.mock.calls.map(([options]) => options.url)).toEqual([url])
})
