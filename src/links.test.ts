import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, it } from 'vitest'
import { listPages } from '../pages.config'
import { builtPages } from '../scripts/pages'
import { OLD_PAGE_PATH_MAP } from './constants/old-pages'

/** Finds the path of a page, or of a folder with pages, at the beginning of a string. Ignores pictures. */
const LINK = /['"`]\/(?!pages\/guide\/imgs)(pages\/[\w/-]+)(?=['"`?]|\/\$\{)/g

const paths = listPages(builtPages()).map(({ path }) => path)

function leadsOn(link: string) {
  const page = OLD_PAGE_PATH_MAP.get(link) ?? link
  return paths.some(path => path === page || path.startsWith(`${page}/`))
}

it.each(['src', 'services'])('leads to no missing page from %s', (folder) => {
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter(file => /\.(?:ts|vue)$/.test(file) && !/\.test\.ts$/.test(file))
  const links = files.flatMap(file => [...readFileSync(join(folder, file), 'utf8').matchAll(LINK)].map(([, link]) => ({ file, link })))
  expect(links.length).toBeGreaterThan(10)
  expect(links.filter(({ link }) => !leadsOn(link))).toEqual([])
})

it('leads on from every old page', () => {
  expect([...OLD_PAGE_PATH_MAP.values()].filter(page => !paths.includes(page))).toEqual([])
})
