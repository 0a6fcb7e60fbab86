import { expect, vi } from 'vitest'
import { journey } from './journey'
import { readBarcode } from './read-barcode.mjs'

journey('shows a code that tills can read on a bright screen, also in a shop without a network', async ({ app }) => {
  const seeCode = () => vi.waitFor(async () => expect(await readBarcode(await app.screen.screenshot())).toBe('13800000001'), 10_000)

  await app.open()
  await app.text('消息').waitFor()
  await app.logIn()
  await app.openTab('禾岚码')
  await seeCode()
  expect(await app.brightness()).toBe(1)
  await app.openTab('首页')
  await vi.waitFor(async () => expect(await app.brightness()).toBeLessThan(1))

  app.expectErrors(/./)
  for (const service of ['store', 'user-centre'])
    app.services.fail(service, '*', { kind: 'hang' })
  await app.open('pages/member-pay/index')
  await seeCode()
})
