import { expect, it, vi } from 'vitest'
import { useSubmit } from './use-submit'

it.each([
  ['sends once, however often it is tapped', false, 1],
  ['sends again where the page stays open', true, 2],
])('%s', async (_, opensAgain, expected) => {
  const send = vi.fn(async (_: string) => {})
  const leadOn = vi.fn()
  const { submit } = useSubmit(send, leadOn, { opensAgain })
  await Promise.all([submit('first'), submit('first')])
  await submit('second')
  expect([send.mock.calls.length, leadOn.mock.calls.length]).toEqual([expected, expected])
})

it('opens again after a failure', async () => {
  const send = vi.fn(async () => {}).mockRejectedValueOnce(new Error('no'))
  const leadOn = vi.fn()
  const { submit, isSending } = useSubmit(send, leadOn)
  await submit()
  expect([leadOn.mock.calls.length, isSending.value]).toEqual([0, false])
  await submit()
  expect(leadOn).toHaveBeenCalledOnce()
})
