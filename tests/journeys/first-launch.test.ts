import { expect, vi } from 'vitest'
import { journey, journeyExcept } from './journey'

journey('leads a new customer through the guide to the shop; the policy can be read before the login', async ({ app }) => {
  app.storage.delete('app_launched')
  await app.open()
  for (const slide of [1, 2, 3, 4]) {
    const picture = app.page().locator(`img[src$="guide_0${slide}.png"]`)
    await vi.waitFor(async () => expect((await picture.boundingBox())?.x).toBe(0), 15_000)
    await app.screenshot(`guide-${slide}`)
    // Taps the button, which is part of the picture.
    await app.screen.touchscreen.tap(195, 799)
  }
  // A double tap on the last picture must not lead further than to the home tab.
  await app.screen.waitForTimeout(250)
  await app.screen.touchscreen.tap(195, 799)
  await app.text('禾岚会展店').waitFor()

  await app.open('pages/subpackages/login/index')
  await app.tap('【禾岚食品用户隐私政策】')
  await app.page().frameLocator('iframe').getByRole('heading', { name: '禾岚食品用户隐私政策' }).waitFor()
  await app.back()
  await app.text('其他登录方式').waitFor()
})

const NO_CODES = 'a scanned code opens the mini program'

journeyExcept({ preview: NO_CODES, phone: NO_CODES })('shows the store of a scanned poster to a new customer, and no guide', async ({ app }) => {
  app.storage.delete('app_launched')
  await app.open('pages/index/index?scene=DECODE_STORE')
  await app.text('禾岚莲花店').waitFor()
  expect(await app.stack()).toEqual(['pages/index/index'])
})
