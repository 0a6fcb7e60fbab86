import type { RawService } from '../core'
import { readFileSync } from 'node:fs'

const PAGE = new URL('./index.html', import.meta.url)

/** The chain's web site: one page that goes by what follows the "#". */
export const site: RawService = (_request, response) => {
  response.writeHead(200, { 'content-type': 'text/html; charset=utf-8' }).end(readFileSync(PAGE))
}
