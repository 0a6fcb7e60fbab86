import { expect } from 'vitest'
import { journey } from './app'

const MEMBER_CODE = /#\/pages\/member-pay\/index/

journey('opens what was tapped outside, from a cold start and from the background', async ({ app }) => {
  await app.open()
  await app.text('首页').waitFor()
  await app.choose('start', '快捷方式')
  await app.page.reload()
  await app.page.waitForURL(MEMBER_CODE)

  await app.tap('购物车')
  await app.page.waitForURL(/cart/)
  await app.raise('shortcut')
  await app.page.waitForURL(MEMBER_CODE)
  await app.raise('permission-request')
  await app.text('相机权限说明').waitFor()
  await app.tap('允许')
  await app.raise('push-click', { payload: '{"black_url":"/pages/subpackages/login/index"}' })
  await app.page.waitForURL(/#\/pages\/subpackages\/login\/index/)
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
  expect(app.page.url()).toMatch(/update-version/)
})
