import { expect, vi } from 'vitest'
import { journeyExcept } from './journey'

const TABS = { 分类: 'products', 禾岚码: 'member-pay', 购物车: 'cart', 个人中心: 'user-center', 首页: 'index' }
/** Longer than the app keeps trying to send an event, in ms. */
const LONG_LOSS = 9000

const journey = journeyExcept({ 'mini-program': 'its tab bar belongs to WeChat, which does not tell of its taps beforehand' })

journey('records every page once and in order over a lost connection and a restart', async ({ app }) => {
  app.expectErrors(/./)
  const walked: string[] = []
  async function open() {
    await app.open()
    // While the home tab is still loading, the next page may open too late for its view to be recorded.
    await app.text('为你推荐').first().waitFor()
  }
  async function walk() {
    for (const [tab, folder] of Object.entries(TABS)) {
      await app.openTab(tab)
      walked.push(`pages/${folder}/index`)
      // A page view is recorded only after the page has been open for a moment.
      await app.screen.waitForTimeout(500)
    }
  }
  const arrive = () => vi.waitFor(() => {
    const views = app.services.chain.trackedEvents.filter(({ type }) => type === '$MPPageShow')
    expect(views.map(({ route }) => route)).toEqual(walked)
  }, 10_000)

  await open()
  await walk()
  await app.setOffline(true)
  await walk()
  await app.screen.waitForTimeout(LONG_LOSS)
  await app.setOffline(false)
  await walk()
  await arrive()

  await open()
  await walk()
  await arrive()
})

journey('records that customers see the ways of delivery where all comes by parcel', async ({ app }) => {
  app.services.chain.stores.byId('1001')!.modes = [15]
  await app.open()
  await vi.waitFor(() => {
    const seen = app.services.chain.trackedEvents.filter(({ module_name }) => module_name === '首页配送方式tab')
    expect(seen.map(({ function_name }) => function_name)).toEqual(['外送', '自提'])
  }, 15_000)
})
