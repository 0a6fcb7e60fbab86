import { expect } from 'vitest'
import { journeyExcept } from './journey'

const MEMBER_CODE = 'pages/member-pay/index'

const journey = journeyExcept({ 'mini-program': 'WeChat brings it no messages and shortcuts, and updates it by itself' })

journey('opens what was tapped outside, from a cold start and from the background', async ({ app }) => {
  await app.open()
  await app.tab('首页').waitFor()
  await app.choose('start', '快捷方式')
  await app.open()
  await app.seePage(MEMBER_CODE)

  await app.openTab('购物车')
  await app.seePage('pages/cart/index')
  await app.raise('shortcut')
  await app.seePage(MEMBER_CODE)
  await app.raise('permission-request')
  await app.text('相机权限说明').waitFor()
  await app.tap('允许')
  await app.raise('push-click', { payload: '{"black_url":"/pages/subpackages/login/index"}' })
  await app.seePage('pages/subpackages/login/index')
})

journey('opens the rankings from a message before there is a store, and once more after an outage', async ({ app }) => {
  app.expectErrors(/./)
  app.services.fail('store', '*', { kind: 'status', status: 502 })
  await app.open()
  await app.tab('首页').waitFor()
  await app.raise('push-click', { payload: '{"black_url":"/pages/rank/index"}' })
  await app.text('加载失败，点击重试').waitFor()
  app.services.heal()
  // There may be nothing to tap: if the home tab below finds the store first, the rankings load by themselves.
  await app.text('加载失败，点击重试').first().click({ timeout: 2000 }).catch(() => {})
  await app.text('海鲜尝鲜榜').waitFor()
  await app.back()
  await app.text('禾岚会展店').waitFor()
})

journey('holds an outdated app on the update page', async ({ app }) => {
  Object.assign(app.services.chain.appVersion, { version_code: 200, version_name: '2.0.0', description: '更快\n更稳', force_update_code: 200 })
  await app.open()
  await app.text('需要更新').waitFor()
  await app.screenshot('update')

  for (const event of ['push-click', 'shortcut', 'invitation-link'])
    await app.raise(event)
  await app.tap('立即更新')
  await app.seeToast('market://')
  expect((await app.stack()).at(-1)).toMatch(/update-version/)
})
