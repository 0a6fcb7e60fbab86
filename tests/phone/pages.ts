import type { PhoneApp } from './app'
import { setTimeout as pause } from 'node:timers/promises'
import { expect, vi } from 'vitest'
import { builtPages } from '../../scripts/pages'
import { withQuery } from '../journeys/page-queries'

const HOME = 'pages/index/index'

const { pages, subPackages, tabBar } = builtPages()
const tabs = tabBar.list.map(({ pagePath }) => pagePath)

/** All that can lie above a tab. */
const PAGES = [
  ...pages.map(({ path }) => path),
  ...subPackages.flatMap(({ root, pages }) => pages.map(({ path }) => `${root}/${path}`)),
].filter(path => !tabs.includes(path))

/** The page host drops the call while another page is on its way, such as a login that was asked for late. */
async function goHome(app: PhoneApp) {
  await vi.waitFor(async () => {
    app.uni.reLaunch({ url: `/${HOME}`, fail() {} })
    await expect.poll(app.stack, { timeout: 3000 }).toEqual([HOME])
  }, 30_000)
}

/** Looks at one page after the other above the home tab. `examine` opens it, and tells what is wrong with it. */
export async function examinePages(app: PhoneApp, examine: (open: () => Promise<unknown>) => Promise<string | undefined>) {
  // What the page host logs of a call that it drops.
  app.expectErrors(/do not operate continuously/)
  const faults: string[] = []
  for (const page of PAGES) {
    const fault = await examine(() => app.uni.navigateTo({ url: `/${withQuery(page)}` }))
    if (fault)
      faults.push(`${page} ${fault}`)
    await goHome(app)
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
