import { expect, it, vi } from 'vitest'
import { createHost, installStores } from '../../../tests/host'

async function openApp(storage?: Map<string, unknown>) {
  vi.resetModules()
  const host = createHost({ storage })
  await installStores()
  const { TipType, useTipStore } = await import('./tip')
  return { host, TipType, tips: useTipStore() }
}

it('remembers over a restart what not to show, until the list is emptied', async () => {
  const { host, tips, TipType } = await openApp()
  tips.dontShow(TipType.SHOPPING_BAG)
  tips.dontShow(TipType.SHOPPING_BAG)
  tips.dontShow(TipType.CREDIT_SHOP_POP)
  await vi.waitFor(() => expect(host.storage.get('tip')).toBe('{"dontShowTips":[0,6]}'))

  const { tips: restored } = await openApp(host.storage)
  restored.removeDontShow(TipType.CREDIT_SHOP_POP)
  expect([restored.canShow(TipType.SHOPPING_BAG), restored.canShow(TipType.CREDIT_SHOP_POP)]).toEqual([false, true])
  restored.$reset()
  expect(restored.canShow(TipType.SHOPPING_BAG)).toBe(true)
})
