import { expect, it, vi } from 'vitest'
import { createHost } from '../../tests/host'

it.each([
  { installed: false, share: undefined, toasts: ['请先安装微信客户端'], logged: 0 },
  { installed: true, share: 'fail', toasts: [], logged: 1 },
  { installed: true, share: 'success', toasts: [], logged: 0 },
] as const)('opens the chat in the phone app: %o', async ({ installed, share, toasts, logged }) => {
  vi.stubEnv('UNI_PLATFORM', 'app')
  vi.stubGlobal('plus', { runtime: { isApplicationExist: () => installed } })
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const host = createHost()
  const open = vi.fn(options => share && options[share]({}))
  Object.assign(uni, { share: open })
  const { openCustomerService } = await import('./customer-service')

  await openCustomerService({ customerUrl: 'https://chat.example/1' })
  expect(host.ui.toasts.map(({ title }) => title)).toEqual(toasts)
  expect(log).toHaveBeenCalledTimes(logged)
  if (installed)
    expect(open).toHaveBeenCalledWith(expect.objectContaining({ openCustomerServiceChat: true, corpid: 'ww0000000000000000', customerUrl: 'https://chat.example/1' }))
})

it('opens the chat of the mini program', async () => {
  vi.stubEnv('UNI_PLATFORM', 'mp-weixin')
  createHost()
  const open = vi.fn(({ success }) => success({}))
  Object.assign(uni, { openCustomerServiceChat: open })
  const { openCustomerService } = await import('./customer-service')
  await openCustomerService({ corpId: 'ww1', customerUrl: 'https://chat.example/1' })
  expect(open).toHaveBeenCalledWith(expect.objectContaining({ corpId: 'ww1', extInfo: { url: 'https://chat.example/1' } }))
})
