import { expect, it, vi } from 'vitest'
import { createHost } from '../../tests/host'

const HOME = 'pages/index/index'
const CART = 'pages/cart/index'
const DETAIL = 'pages/products/detail/index'

it.each([
  { open: [CART], delta: undefined, lands: [HOME] },
  { open: [HOME], delta: undefined, lands: [HOME], passes: true },
  { open: ['pages/update-version/index'], delta: undefined, lands: ['pages/update-version/index'], passes: true },
  { open: [CART, DETAIL, DETAIL], delta: 5, lands: [HOME] },
  { open: [CART, DETAIL, DETAIL], delta: 3, lands: [HOME] },
  { open: [CART, DETAIL, DETAIL], delta: 2, lands: [CART], passes: true },
])('goes back by $delta from $open', async ({ open, delta, lands, passes = false }) => {
  const { pages } = createHost({ page: open[0] })
  for (const route of open.slice(1))
    await uni.navigateTo({ url: `/${route}` })
  const { installBackGuard } = await import('./back-guard')
  installBackGuard()

  uni.navigateBack({ delta })
  await vi.waitFor(() => expect(pages.opened.at(-1)).toMatch(passes ? 'navigateBack' : 'switchTab'))
  expect(pages.stack.map(({ route }) => route)).toEqual(lands)
})
