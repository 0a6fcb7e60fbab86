import { expect } from 'vitest'
import { BUILT_IN_ORIGIN } from '../journeys/built-in-origin'
import { onPhone } from './on-phone'

onPhone('asks in dialogs and sheets', async ({ app, phone }) => {
  await app.open()
  const confirmed = phone.call('showModal', { title: '提示', content: '确定删除？' })
  await app.tap('确定')
  expect(await confirmed).toMatchObject({ confirm: true, cancel: false })

  const chosen = phone.call('showActionSheet', { itemList: ['微信', '支付宝'] })
  await app.tap('支付宝')
  expect(await chosen).toMatchObject({ tapIndex: 1 })

  await expect(phone.call('requestSubscribeMessage', { tmplIds: ['arrival'] })).rejects.toThrow('TAP gesture')
})

onPhone('sends a chosen picture to a service', async ({ app, phone }) => {
  await app.open()
  const picked = phone.call('chooseImage', { count: 1 })
  await app.tap('从相册选择')
  const filePath = String((await picked).tempFilePaths)
  const answer = await phone.call('uploadFile', { url: `${BUILT_IN_ORIGIN}/services/errors/`, filePath, name: 'file', formData: { key: 'a.png' } })
  expect(answer).toMatchObject({ statusCode: 200 })
  expect(app.services.chain.errorReports.splice(0).join()).toContain('a.png')
})

onPhone('pays, unless the customer or the bank refuses', async ({ app, phone }) => {
  await app.open()
  await phone.call('requestPayment')
  await app.choose('payment', '取消')
  await expect(phone.call('requestPayment')).rejects.toThrow('requestPayment:fail cancel')
})
