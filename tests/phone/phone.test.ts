import { expect } from 'vitest'
import { journey } from '../journeys/journey'
import { PhoneApp } from './app'

/** A journey that has opened the phone app and calls its `uni` directly, instead of through the app's pages. */
const calling = journey.extend<{ phone: PhoneApp }>({
  phone: async ({ app }, use) => {
    if (!(app instanceof PhoneApp))
      throw new Error('These calls are those of the phone app')
    await app.open()
    await use(app)
  },
})

calling('asks in dialogs and sheets', async ({ phone }) => {
  const confirmed = phone.uni.showModal({ title: '提示', content: '确定删除？' })
  await phone.text('确定删除？').waitFor()
  await phone.screenshot('dialog')
  await phone.tap('确定')
  expect(await confirmed).toMatchObject({ confirm: true, cancel: false })

  const written = phone.uni.showModal({ title: '备注', editable: true, placeholderText: '请输入' })
  await phone.page().getByPlaceholder('请输入').fill('少放辣')
  await phone.tap('确定')
  expect(await written).toMatchObject({ confirm: true, content: '少放辣' })

  const left = phone.uni.showModal({ content: '离开？' })
  await phone.text('离开？').waitFor()
  await phone.back()
  expect(await left).toMatchObject({ confirm: false, cancel: true })

  const chosen = phone.uni.showActionSheet({ itemList: ['微信', '支付宝'] })
  await phone.tap('支付宝')
  expect(await chosen).toMatchObject({ tapIndex: 1 })
})

calling('hands over a picture from the album or the camera, unless that is refused', async ({ phone, app }) => {
  const picked = phone.uni.chooseImage({ count: 1 })
  await phone.tap('从相册选择')
  const { tempFilePaths: [filePath] } = await picked
  const { statusCode } = await phone.uni.uploadFile({ url: `${app.services.url}/services/errors/`, filePath, name: 'file', formData: { key: 'a.png' } })
  expect(statusCode).toBe(200)
  expect(app.services.received.at(-1)?.headers['content-type']).toMatch('multipart/form-data')

  await phone.choose('permission-camera', '拒绝')
  await expect(phone.uni.chooseImage({ sourceType: ['camera'] })).rejects.toMatchObject({ errMsg: expect.stringContaining('No Permission') })
})

calling('shows a picture over the whole screen until a tap', async ({ phone, app }) => {
  phone.uni.previewImage({ urls: [`${app.services.url}/services/files/xcx/rules/taste-test.png`] })
  await phone.page().getByAltText('大图').click()
  await expect.poll(() => phone.page().getByAltText('大图').count()).toBe(0)
})

calling.for(['wxpay', 'alipay'] as const)('pays by %s', async (provider, { phone }) => {
  const pay = () => phone.uni.requestPayment({ provider, orderInfo: {} })
  await expect(pay()).resolves.toMatchObject({ errMsg: 'requestPayment:ok' })
  for (const answer of ['取消', '失败']) {
    await phone.choose('payment', answer)
    await expect(pay()).rejects.toMatchObject({ errMsg: expect.stringContaining(answer) })
  }
})

calling('lets the pages draw maps with the chain\'s key', async ({ phone }) => {
  const key = await phone.page().locator('body').evaluate(() => Reflect.get(globalThis, '__uniConfig').qqMapKey)
  expect(key).toMatch(/^([A-Z0-9]{5}-){5}[A-Z0-9]{5}$/)
})
