import type { RawService } from '../core'
import { readFileSync } from 'node:fs'
import { foldPath } from '../core'

const read = (name: string) => readFileSync(new URL(name, import.meta.url))

const PAGES: Record<string, string | undefined> = { mpdf: 'certificates.html', game: 'game.html' }

/** The chain's web site: goods certificates, the dice game, and one other page, whose title depends on the "#" part. */
export const site: RawService = (_request, response, address) => {
  const page = PAGES[foldPath(address)] ?? 'index.html'
  response.writeHead(200, { 'content-type': 'text/html; charset=utf-8' }).end(read(page))
}
