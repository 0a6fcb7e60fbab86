import type { RawService } from '../core'

/** Keeps the app's error reports as text, so that tests can read them. */
export const errorSink: RawService = (_request, response, _path, body, chain) => {
  chain.errorReports.push(body.toString())
  response.writeHead(200, { 'content-type': 'application/json' }).end('{}')
}
