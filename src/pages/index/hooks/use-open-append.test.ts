import { expect, it } from 'vitest'
import { nextTick, ref } from 'vue'
import { createHost, enterStore, logIn, mountHook, openServices } from '../../../../tests/host'

const services = await openServices()

it('takes an append up once for a customer, though a home from before its end is shown again', async () => {
  createHost({ services })
  services.fail('*', '*', { kind: 'cut' })
  const { useOpenAppend } = await import('./use-open-append')
  const { useAppendOrderStore } = await import('@/store/modules/append-order')
  const orderOfHome = ref('')
  await mountHook(() => useOpenAppend(() => orderOfHome.value))
  await enterStore(services)
  const append = useAppendOrderStore()
  async function showHomeAgain() {
    for (const orderId of ['', '77']) {
      orderOfHome.value = orderId
      await nextTick()
    }
    return append.appendOrderId
  }

  expect(await showHomeAgain()).toBe('77')
  append.reset()
  expect(await showHomeAgain()).toBe('')
  await logIn(services, services.chain.members.all[0])
  expect(await showHomeAgain()).toBe('77')
})
