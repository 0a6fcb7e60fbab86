import type { PhoneApp } from './app'
import { setTimeout as pause } from 'node:timers/promises'
import { expect, vi } from 'vitest'
import { builtPages } from '../../scripts/pages'
import { inTime } from '../../src/utils/in-time'
import { withQuery } from '../journeys/page-queries'

const HOME = 'pages/index/index'

const { pages, subPackages, tabBar } = builtPages()
const tabs = tabBar.list.map(({ pagePath }) => pagePath)

/** All that can lie above a tab. */
const PAGES = [
  ...pages.map(({ path }) => path),
  ...subPackages.flatMap(({ root, pages }) => pages.map(({ path }) => `${root}/${path}`)),
].filter(path => !tabs.includes(path))

/** Looks at one page after the other above the home tab. `examine` opens it, and tells what is wrong with it. */
export async function examinePages(app: PhoneApp, examine: (open: () => Promise<unknown>) => Promise<string | undefined>) {
  // While a page is on its way, such as a login that was asked for late, the host drops other calls without an answer.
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

/** Whether it becomes so in this many milliseconds. */
export async function becomes(isSo: () => unknown, patience: number) {
  for (const end = Date.now() + patience; Date.now() < end; await pause(50)) {
    if (await isSo())
      return true
  }
  return false
}
