import { expect, it, vi } from 'vitest'
import { createHost } from '../../tests/host'

const NO_BUTTON = { width: 0, height: 0, top: 0, right: 0 }

async function readLayout(platform: string, menuButton = NO_BUTTON, window: Record<string, unknown> = {}) {
  vi.stubEnv('UNI_PLATFORM', platform)
  const host = createHost()
  Object.assign(host.device.info, window)
  Object.assign(uni, { getMenuButtonBoundingClientRect: () => menuButton })
  const layout = await import('./layout')
  return {
    statusBar: layout.getStatusBarHeight(),
    navBar: layout.getNavBarHeight(),
    menuButton: layout.getMenuButtonWidth(),
    safeArea: layout.getSafeAreaBottom(),
  }
}

it('lays out the phone app by the phone\'s bars', async () => {
  expect(await readLayout('app')).toEqual({ statusBar: 44, navBar: 44, menuButton: 0, safeArea: 34 })
})

it('centres the mini program\'s bar on the menu button', async () => {
  const menuButton = { width: 87, height: 32, top: 48, right: 368 }
  expect(await readLayout('mp-weixin', menuButton)).toMatchObject({ navBar: 40, menuButton: 101 })
  expect(await readLayout('mp-weixin')).toMatchObject({ navBar: 44, menuButton: 0 })
})

it('manages without what a phone does not tell', async () => {
  const silent = { screenWidth: 750, statusBarHeight: undefined, safeAreaInsets: undefined }
  expect(await readLayout('app', NO_BUTTON, silent)).toMatchObject({ statusBar: 88, safeArea: 34 })
  expect(await readLayout('app', NO_BUTTON, { ...silent, safeArea: undefined })).toMatchObject({ safeArea: 0 })
})
