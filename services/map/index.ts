import type { RawService } from '../core'

export const map: RawService = (_request, response) => {
  response.writeHead(200, { 'content-type': 'application/json' }).end(JSON.stringify({ status: 0, message: 'ok', request_id: '1', result: {} }))
}
