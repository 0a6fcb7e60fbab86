import type { PhoneApp } from './app'
import { setTimeout as pause } from 'node:timers/promises'
import { expect, vi } from 'vitest'
import { listPages } from '../../pages.config'
import { builtPages } from '../../scripts/pages'
import { inTime } from '../../src/utils/in-time'
import { withQuery } from '../journeys/page-queries'

const HOME = 'pages/index/index'

const table = builtPages()
const tabs = table.tabBar.list.map(({ pagePath }) => pagePath)

/** The routes of all pages except the tabs. */
const PAGES = listPages(table).map(({ path }) => path).filter(path => !tabs.includes(path))

/** Lets `examine` open each page except the tabs, above the home tab. Returns the faults that it has found. */
export async function examinePages(app: PhoneApp, examine: (open: () => Promise<unknown>) => Promise<string | undefined>) {
  // The page host logs this when it drops a call, because another page is still opening, such as a late login.
  app.expectErrors(/do not operate continuously/)
  const opened = (call: Promise<unknown>) => inTime(call, 5000, 'No page opens')
  const isHome = () => app.stack().then(stack => stack.join() === HOME)
  const goHome = () => vi.waitFor(async () => {
    await opened(app.uni.reLaunch({ url: `/${HOME}` }))
    await expect.poll(isHome).toBe(true)
  }, 30_000)

  const faults: string[] = []
  for (const page of PAGES) {
    await goHome()
    const fault = await examine(() => vi.waitFor(async () => {
      if (!await isHome())
        await goHome()
      await opened(app.uni.navigateTo({ url: `/${withQuery(page)}` }))
    }, 30_000))
    if (fault)
      faults.push(`${page} ${fault}`)
  }
  return faults
}

/** Waits until `isSo` returns something true, at most `patience` ms. Returns whether it did. */
export async function becomes(isSo: () => unknown, patience: number) {
  for (const end = Date.now() + patience; Date.now() < end; await pause(50)) {
    if (await isSo())
      return true
  }
  return false
}
