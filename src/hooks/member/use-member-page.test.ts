import { expect, it, vi } from 'vitest'
import { createHost, fire, mountHook } from '../../../tests/host'

it('asks a guest once, and leaves who comes back without a login on the page', async () => {
  vi.stubEnv('UNI_PLATFORM', 'app')
  const { pages } = createHost({ page: 'pages/index/index' })
  await uni.navigateTo({ url: '/pages/self-authorize/index' })
  const { useMemberPage } = await import('./use-member-page')
  const { result: page } = await mountHook(useMemberPage)
  await fire('show')
  await fire('ready')
  const route = () => pages.stack.at(-1)?.route
  await vi.waitFor(() => expect(route()).toBe('pages/subpackages/login/index'))

  await uni.navigateBack()
  await fire('show')
  expect(route()).toBe('pages/self-authorize/index')
  await page.handleLogin()
  await vi.waitFor(() => expect(route()).toBe('pages/subpackages/login/index'))
})
