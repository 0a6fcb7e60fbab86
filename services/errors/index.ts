import type { RawService } from '../core'

/** Takes the reports of the app as they come and keeps them readable for tests. */
export const errorSink: RawService = (_request, response, _path, body, chain) => {
  chain.errorReports.push(body.toString())
  response.writeHead(200, { 'content-type': 'application/json' }).end('{}')
}
