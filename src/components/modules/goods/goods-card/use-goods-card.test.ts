/*
 * Mounts useGoodsCard in a simulated host and checks which page a tap opens and whether onProduct
 * is told. Each row gives the expected address, the goods' fields, and optionally other settings
 * and the page on which the card stands.
 */
import type { CardSettings } from './use-goods-card'
import type { GoodsItem } from '@/api/goods'
import { expect, it, vi } from 'vitest'
import { createHost, mountHook } from '../../../../../tests/host'

const TASTE_TEST = 'pages/subpackages/taste-test/index'

/**
 * The start page matters because getDetailPage reads the current route: a goods with
 * try_activity_id opens the taste test only from a page under that path, and the ordinary product
 * page from elsewhere.
 */
async function tapCard(goods: Partial<GoodsItem>, settings: Partial<CardSettings> = {}, page = 'pages/index/index') {
  const host = createHost({ page })
  const { useGoodsCard } = await import('./use-goods-card')
  const onProduct = vi.fn()
  const { result } = await mountHook(() =>
    useGoodsCard({ goods: { goods_id: '5', ...goods }, businessTypeFilter: 4, ...settings }, onProduct))
  // The second call follows at once, inside the throttle's 100 ms, and must be dropped; otherwise
  // two pages would be recorded.
  result.open()
  result.open()
  return { opened: host.pages.opened, isProduct: onProduct.mock.calls.length > 0 }
}

it.each<[string | undefined, Partial<GoodsItem>, Partial<CardSettings>?, string?]>([
  ['/pages/products/detail/index?id=5&businessTypeFilter=4', {}],
  ['/pages/products/detail/index?id=5&businessTypeFilter=4', { try_activity_id: '3' }],
  ['/pages/subpackages/taste-test/detail/index?tasteId=7&tryActivityId=3', { try_activity_id: '3', h6_uuid: 7 }, {}, TASTE_TEST],
  ['/pages/subpackages/electronic-card/detail?id=5&company_id=1000005', { company_id: '1000005' }, { electronicCardDetail: true }],
  ['/pages/subpackages/credit-shop/detail/index?id=88', { cart_type: 6, bill_id: 88 }],
  ['/pages/subpackages/credit-shop/detail/index?id=5', { score_activity_id: '1', bill_id: 88 }],
  [undefined, {}, { disableNavigate: true }],
])('opens %s once on a double tap: %j', async (url, goods, settings, page) => {
  const { opened, isProduct } = await tapCard(goods, settings, page)
  expect(opened).toEqual(url ? [`navigateTo ${url}`] : [])
  expect(isProduct).toBe(Boolean(url?.includes('/products/')))
})
