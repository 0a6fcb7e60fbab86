import { expect, it, vi } from 'vitest'
import { createHost, mountHook } from '../../../../../../tests/host'

it('guides the customer the first time and asks later on', async () => {
  const { storage } = createHost()
  const { useAppendOrderOperation } = await import('./use-append-order-operation')
  const { result } = await mountHook(useAppendOrderOperation)
  const popups = { openAppendPop: vi.fn(), openEndAppendPop: vi.fn() }
  result.firstOperationRef.value = popups

  result.checkBeforeAppend('7')
  expect([result.appendOrderId.value, result.showFirstOperationPop.value]).toEqual(['7', true])
  expect(popups.openAppendPop).not.toHaveBeenCalled()

  storage.set('hasShownAddOrderOperatePop', true)
  result.checkBeforeAppend()
  expect(popups.openAppendPop).toHaveBeenCalledOnce()
  expect(result.appendOrderId.value).toBe('7')
})
