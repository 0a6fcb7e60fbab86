import type { Done, Part, Phone } from '../phone'
import { Buffer } from 'node:buffer'

interface Request {
  url: string
  method: string
  headers: Record<string, string>
  body?: string
  type?: string
}

/** The native base's numbers for the kinds of connection. */
const NO_CONNECTION = 1
const WIFI = 3

export function network({ network, answers }: Phone): Part {
  async function load({ url, type, ...request }: Request) {
    try {
      const response = await network.fetch(url, request)
      return { ok: response.ok, status: response.status, data: type === 'base64' ? Buffer.from(await response.arrayBuffer()).toString('base64') : await response.text(), headers: Object.fromEntries(response.headers) }
    }
    catch (error) {
      return { ok: false, status: -1, errorMsg: String(error) }
    }
  }

  return {
    plus: {
      networkinfo: {
        getCurrentType: () => network.isOffline() ? NO_CONNECTION : WIFI,
        isSetProxy: () => answers.get('traffic') === '经过代理',
      },
    },
    modules: {
      stream: { fetch: (request: Request, done: Done) => void load(request).then(done) },
    },
  }
}
