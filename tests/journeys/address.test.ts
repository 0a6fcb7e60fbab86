import type { App } from './app'
import { expect } from 'vitest'
import { journey } from './journey'

const BOOK = 'pages/subpackages/address-manage/index'
const FORM = 'pages/subpackages/address-manage/detail/index'

async function write(app: App, hint: string, text: string) {
  const field = app.page().locator('input').and(app.page().locator(':visible')).nth(['可补充', '请填写收货人', '请填写正确'].findIndex(start => hint.startsWith(start)))
  await field.fill(text)
}

journey('keeps an address book', async ({ app }) => {
  const [member] = app.services.chain.members.all
  await app.open()
  await app.logIn()
  await app.open(`${BOOK}?change=false`)

  // Without a number the house is hard to find: the customer is asked once, then the address is saved once.
  await app.tap('新增收货地址')
  await app.seePage(FORM)
  await app.tap('使用')
  await write(app, '可补充', '东门')
  await write(app, '请填写收货人', '林小禾')
  await write(app, '请填写正确', '12800000000')
  await app.tap('保存收货地址')
  await app.tap('返回修改')
  await write(app, '可补充', '东门3号')
  app.expectErrors(/Address refused/)
  await app.tap('保存收货地址')
  await app.seeToast('请输入正确的手机号')
  await write(app, '请填写正确', '13800000009')
  await app.tap('家')
  await app.text('保存收货地址').dblclick()
  await app.seePage(BOOK)
  await app.text('林小禾 13800000009').waitFor()
  expect(member.addresses).toHaveLength(4)
  expect(member.addresses.at(-1)).toMatchObject({ city: '厦门市', district: '思明区', house_number: '东门3号', tag: '家' })
  await app.screenshot('address-book')
}, 90_000)
