import { expect, it, vi } from 'vitest'
import { createHost, mountHook } from '../../../../tests/host'

const callPhone = vi.fn(async () => {})
const isPermitted = vi.fn(() => false)
vi.doMock('@/platform/phone-apps', () => ({ callPhone }))
vi.doMock('@/platform/permissions', async original => ({ ...await original<object>(), isPermitted }))

it('lets the phone ask at the first call, and leads to the settings once it has refused', async () => {
  createHost()
  const { usePhoneCall } = await import('./use-phone-call')
  const ask = vi.fn()
  const { result: call } = await mountHook(() => usePhoneCall(ask))
  call('')
  call(5925551234)
  expect([callPhone.mock.calls, ask.mock.calls]).toEqual([[['5925551234']], []])
  call('5925551234')
  expect(callPhone).toHaveBeenCalledTimes(1)
  expect(ask).toHaveBeenCalledWith(expect.objectContaining({ confirmTxt: '去设置' }))
  isPermitted.mockReturnValue(true)
  call('5925551234')
  expect(callPhone).toHaveBeenCalledTimes(2)
})
