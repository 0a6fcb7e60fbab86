import { expect, it } from 'vitest'
import { createHost, fire, mountPlainHook } from '../../../../../tests/host'

it.each([
  [{}, '1'],
  [{ orderType: '9' }, '9'],
  [{ orderType: '7' }, '2'],
  [{ orderType: '81' }, '8'],
  [{ orderType: '5' }, '1'],
])('opened with %o, shows tab %s', async (options, expected) => {
  createHost()
  const { useOrderTabs } = await import('./use-order-tabs')
  const { result } = mountPlainHook(useOrderTabs)
  await fire('load', options)
  expect(result.tab.value).toBe(expected)
})
