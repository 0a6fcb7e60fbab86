import type { PhoneApp } from './app'
import { setTimeout as pause } from 'node:timers/promises'
import { expect } from 'vitest'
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

/** Looks at one page after the other above the home tab. `examine` opens it, and tells what is wrong with it. */
export async function examinePages(app: PhoneApp, examine: (open: () => Promise<unknown>) => Promise<string | undefined>) {
  const faults: string[] = []
  for (const page of PAGES) {
    const fault = await examine(() => app.uni.navigateTo({ url: `/${withQuery(page)}` }))
    if (fault)
      faults.push(`${page} ${fault}`)
    await app.uni.reLaunch({ url: `/${HOME}` })
    await expect.poll(app.stack).toEqual([HOME])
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
