import type { Fault } from '../../services/server'
import { expect, vi } from 'vitest'
import { journey } from './journey'

const TABS = ['首页', '分类', '禾岚码', '购物车', '个人中心']

journey('opens the five tabs', async ({ app }) => {
  await app.open()
  await app.text('消息').waitFor()
  await app.screenshot('home')
  for (const tab of TABS) {
    await app.openTab(tab)
    await app.screenshot(tab)
  }
})

journey('loads the home tab anew when it is pulled down', async ({ app }) => {
  await app.open()
  await app.text('禾岚会展店').waitFor()
  const loads = () => app.services.callsTo('apiv2/index/getdata').length
  const before = loads()
  await app.pullDown()
  await vi.waitFor(() => expect(loads()).toBe(before + 1), 5000)
})

journey.for<[string, Fault]>([
  ['cut the connection', { kind: 'cut' }],
  ['hang', { kind: 'hang' }],
  ['answer late', { kind: 'slow', ms: 3000 }],
  ['answer 500', { kind: 'status', status: 500 }],
  ['answer HTML', { kind: 'html' }],
])('stands when the services %s', async ([name, fault], { app }) => {
  app.expectErrors(/./)
  app.services.fail('*', '*', fault)
  await app.open()
  await app.text('消息').waitFor()
  await app.screenshot(name)
  for (const tab of TABS)
    await app.openTab(tab)
})
