import type { RawService } from '../core'
import { readFileSync } from 'node:fs'
import { foldPath } from '../core'

const read = (name: string) => readFileSync(new URL(name, import.meta.url))

/** The chain's web site: certificates of goods under "mpdf", else one page that goes by what follows the "#". */
export const site: RawService = (_request, response, address) => {
  const page = foldPath(address) === 'mpdf' ? 'certificates.html' : 'index.html'
  response.writeHead(200, { 'content-type': 'text/html; charset=utf-8' }).end(read(page))
}
