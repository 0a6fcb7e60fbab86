import { expect, it } from 'vitest'
import { createHost, enterStore, fire, mountHook, openServices } from '../../../../tests/host'

const services = await openServices()

it('waits for nothing when the link names no ranking', async () => {
  createHost({ services })
  const { useRanking } = await import('./use-ranking')
  const { result: { state } } = await mountHook(() => useRanking(() => ''))
  fire('load', {})
  await enterStore(services)
  expect(state.value).toBe('empty')
})
