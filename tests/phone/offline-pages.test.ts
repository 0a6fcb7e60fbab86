import type { PhoneApp } from './app'
import { expect } from 'vitest'
import { journey } from '../journeys/journey'
import { becomes, examinePages } from './pages'

/**
 * Requests whose failure the open page need not report: those of other parts of the app, and those that several pages
 * share, because the first of these pages has reported it.
 */
const IN_PASSING = /\/services\/(?:files|track|errors|map)|redpacket\/coupon|indexorder|tastefresh|activity\/gameImg|ishaveunread|closingNotice|getconfig|centerInfo|getrecommendgoods|newuser\/expire|store\/overview|cookbook\/(?:allcategory|getbycategoryid)/

const SAYS_SO = /(?:加载|获取)失败|网络|重试|出错了/

journey('says on every page that there is no connection, and loads when there is one again', async ({ app }) => {
  const phone = app as PhoneApp
  // Each page logs what it could not load.
  app.expectErrors(/./)
  const [customer, , customerOfAll] = app.services.chain.members.all
  customer.orders = customerOfAll.orders
  app.services.chain.invoices.applications.forEach(application => application.owner = customer)
  await app.open()
  await app.logIn()
  await app.seeBadge('购物车', 2)

  const readPage = async () => await app.page().locator('body').textContent({ timeout: 1000 }).catch(() => '') ?? ''
  const isToldHere = async () => SAYS_SO.test(await readPage())
  const isTold = async () => await isToldHere() || SAYS_SO.test(await app.toast().textContent() ?? '')
  const asks = () => phone.missed.filter(url => !IN_PASSING.test(url))

  const faults = await examinePages(phone, async (open) => {
    await app.setOffline(true)
    phone.missed.length = 0
    await open()
    const hasAsked = await becomes(() => asks().length, 500)
    const isFine = !hasAsked || await becomes(isTold, 5000)
    await app.setOffline(false)
    if (!isFine)
      return `says nothing, though it has asked for ${asks()}`
    if (!hasAsked || await becomes(async () => !await isToldHere(), 3000))
      return
    await app.text(SAYS_SO).first().click()
    return await becomes(async () => !await isToldHere(), 3000) ? undefined : 'stays so when the connection is back'
  })
  expect(faults).toEqual([])
}, 600_000)
