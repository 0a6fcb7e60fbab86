import type { PageEntry, SubPackage } from '../pages.config'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { loadEnv } from 'vite'
import { createManifest, createPrivacyPrompt } from '../manifest.config'
import { PAGES_CONFIG } from '../pages.config'

const source = (path: string) => fileURLToPath(new URL(`../src/${path}`, import.meta.url))

const isBuilt = (route: string) => ['.vue', '.nvue'].some(ending => existsSync(source(route + ending)))

/** Pages that show components in their states, also maps and uploads. Only `npm start` has them, no build. */
const DEVELOPMENT_PAGES: SubPackage = {
  root: 'pages/dev',
  pages: ['components/index', 'goods/index', 'batch-add/index', 'phone/index', 'header/index'].map(path => ({ path, style: { navigationStyle: 'custom', disableScroll: true } })),
}

interface PageChoice { isDevelopment?: boolean }

/** Returns the page table as the page host reads it, without the pages whose file doesn't exist yet. */
export function builtPages({ isDevelopment }: PageChoice = {}) {
  const keep = (pages: readonly PageEntry[], root = '') => pages.filter(page => isBuilt(root + page.path)).map(({ path, style }) => ({ path, style }))
  return {
    ...PAGES_CONFIG,
    pages: keep(PAGES_CONFIG.pages),
    subPackages: [...PAGES_CONFIG.subPackages, ...isDevelopment ? [DEVELOPMENT_PAGES] : []]
      .map(({ root, pages }) => ({ root, pages: keep(pages, `${root}/`) }))
      .filter(({ pages }) => pages.length > 0),
  }
}

/** Writes the files in `src/` that the page host reads before any code. */
export function writeHostFiles(choice?: PageChoice) {
  const settings = loadEnv('production', fileURLToPath(new URL('..', import.meta.url)))
  write('pages.json', builtPages(choice))
  write('manifest.json', createManifest(settings))
  write('androidPrivacy.json', createPrivacyPrompt(settings))
}

function write(name: string, content: object) {
  const file = source(name)
  const text = `${JSON.stringify(content, null, 2)}\n`
  // An unchanged file stays untouched, so that a running preview does not reload.
  if (!existsSync(file) || readFileSync(file, 'utf8') !== text)
    writeFileSync(file, text)
}

if (process.argv[1] === fileURLToPath(import.meta.url))
  writeHostFiles()
