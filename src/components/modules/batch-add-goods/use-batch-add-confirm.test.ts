import type { BatchAddConfirmEmit } from './use-batch-add-confirm'
import { expect, it, vi } from 'vitest'
import { createBatchAddEntry } from '../../../utils/batch-add'
import { useBatchAddConfirm } from './use-batch-add-confirm'

it('tells how many more pieces are wanted, and what is not', () => {
  const emit = vi.fn()
  const { start, setCount, confirm, cancel, entries } = useBatchAddConfirm(emit as BatchAddConfirmEmit)
  start(['b', 'a', 'c'].map(goods_id => createBatchAddEntry({ goods_id, quantity: 9, cart_num: 1 }, 1)))
  setCount('c', 3)
  setCount('b', 0)
  confirm()
  cancel()
  expect(emit.mock.calls).toEqual([
    ['confirm', [{ id: 'a', quantity: 1 }, { id: 'c', quantity: 3 }], ['b']],
    ['cancel', ['a', 'c', 'b']],
  ])

  start(entries.value)
  cancel()
  expect(emit).toHaveBeenLastCalledWith('cancel', ['a', 'c'])
})

it('ends once when a hasty finger takes the last goods off the list', () => {
  const emit = vi.fn()
  const { start, setCount } = useBatchAddConfirm(emit as BatchAddConfirmEmit)
  start([createBatchAddEntry({ goods_id: 'a', quantity: 9, cart_num: 1 }, 1)])
  setCount('a', 0)
  setCount('a', 0)
  expect(emit.mock.calls).toEqual([['cancel', ['a']]])
})
