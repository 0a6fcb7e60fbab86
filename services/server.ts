import type { IncomingHttpHeaders, IncomingMessage, ServerResponse } from 'node:http'
import type { AddressInfo, Socket } from 'node:net'
import type { CallContext, Calls, RawService } from './core'
import { Buffer } from 'node:buffer'
import { createServer } from 'node:http'
import { cardCalls } from './card'
import { foldPath, Refusal, StatusAnswer, WebPage } from './core'
import { createChain } from './data/chain'
import { answerComplaints } from './data/complaints'
import { keepUp } from './data/order-progress'
import { secondsOf } from './data/orders'
import { keepTestsUp } from './data/taste-tests'
import { errorSink } from './errors'
import { files, preview } from './files'
import { map } from './map'
import { site } from './site'
import { storeCalls } from './store'
import { trackCalls } from './track'
import { upload } from './upload'
import { userCentreCalls } from './user-centre'

const services: Record<string, Calls> = {
  'store': storeCalls,
  'user-centre': userCentreCalls,
  'track': trackCalls,
  'card': cardCalls,
}

/** Every call by "<service>/<path>", without needless slashes. */
const calls = new Map(Object.entries(services).flatMap(([service, own]) =>
  Object.entries(own).map(([path, call]) => [foldPath(`${service}/${path}`), call])))

function findCall(path: string) {
  const at = path.lastIndexOf('/') + 1
  const open = calls.get(`${path.slice(0, at)}*`)
  return open ? { call: open, fields: { rest: decodeURIComponent(path.slice(at)) } } : { call: calls.get(path) }
}

const rawServices = new Map<string, RawService>(Object.entries({ map, files, site, upload, errors: errorSink }))

/** A request as it arrived, for tests and for the log. */
interface ReceivedCall {
  service: string
  /** As the app wrote it, with any needless slashes. */
  path: string
  method: string
  headers: IncomingHttpHeaders
  body: unknown
}

/** How a call goes wrong. */
export type Fault
  = | { kind: 'status', status: number, errmsg?: string }
    | { kind: 'refusal', errno: string, errmsg: string, data?: unknown }
    | { kind: 'html', status?: number }
  /** Never answers. */
    | { kind: 'hang' }
  /** Cuts the connection. */
    | { kind: 'cut' }
  /** The call takes effect, but its answer gets lost. */
    | { kind: 'lost' }
  /** Answers correctly but late, so that something else can happen in the app first: `meanwhile`. */
    | { kind: 'slow', ms: number, meanwhile?: () => unknown }
  /** Answers with this data, after `meanwhile` if there is one. */
    | { kind: 'answer', data: unknown, meanwhile?: () => unknown }

interface PlannedFault {
  service: string
  path: string
  fault: Fault
  left: number
}

interface ServicesOptions {
  port?: number
  /** Folder of the built preview, served at "/". */
  previewFolder?: string
  /** Writes one line for each call. */
  log?: (line: string) => void
}

/** Starts small versions of the chain's services, with fresh sample data. */
export async function startServices({ port = 0, previewFolder, log = () => {} }: ServicesOptions = {}) {
  const chain = createChain(log)
  const received: ReceivedCall[] = []
  const faults: PlannedFault[] = []
  /** The connections whose answer a fault is delaying. */
  const held = new Set<Socket>()

  /** Makes a call fail: `path` "*" stands for every call of the service, `service` "*" for all services. */
  function fail(service: string, path: string, fault: Fault, times = Infinity) {
    faults.push({ service, path: foldPath(path), fault, left: times })
  }

  function takeFault(service: string, path: string) {
    const planned = faults.find(({ left, ...on }) =>
      left > 0 && (on.service === '*' || on.service === service) && (on.path === '*' || on.path === path))
    if (planned)
      planned.left--
    return planned?.fault
  }

  async function answer(request: IncomingMessage, response: ServerResponse) {
    const { pathname, searchParams } = new URL(request.url ?? '/', 'http://localhost')
    const body = await readBody(request)
    const [, service, path = ''] = /^\/+services\/([^/]+)(?:\/(.*))?$/.exec(pathname) ?? []

    allowBrowsers(request, response)
    if (request.method === 'OPTIONS')
      return response.writeHead(204).end()
    if (service === undefined)
      return preview(response, pathname, previewFolder)

    const folded = foldPath(path)
    const isFile = ['files', 'site'].includes(service) && request.method === 'GET'
    if (!isFile) {
      received.push({ service, path, method: request.method ?? '', headers: request.headers, body: parse(body) })
      log(`${request.method} ${service} ${path}`)
    }

    const fault = takeFault(service, folded)
    if (fault) {
      held.add(request.socket)
      await delayOf(fault)
      held.delete(request.socket)
      if (goWrong(response, fault))
        return
    }

    const raw = rawServices.get(service)
    if (raw)
      return raw(request, response, path, body, chain)
    respond(response, service, folded, parse(body) ?? Object.fromEntries(searchParams), request.headers)
  }

  function respond(response: ServerResponse, service: string, path: string, body: unknown, headers: IncomingHttpHeaders) {
    try {
      keepUp(chain)
      keepTestsUp(chain)
      const now = secondsOf(chain.clock.now())
      chain.assists.keepUp(now)
      answerComplaints(chain.members.all, now)
      const { call, fields } = findCall(`${service}/${path}`)
      if (!call)
        throw new StatusAnswer(404, '')
      // The login calls check the token themselves, because the app asks for a new token with an expired one.
      if (!path.startsWith('v1/'))
        chain.sessions.loginOf(headers.authorization)
      const data = call((fields ?? body) as never, contextOf(headers))
      if (data instanceof WebPage)
        return response.writeHead(200, { 'content-type': data.type }).end(data.html)
      sendJson(response, 200, { errno: '0', errmsg: '', data: data ?? null })
    }
    catch (error) {
      if (error instanceof Refusal)
        return sendJson(response, 200, { errno: error.errno, errmsg: error.errmsg, data: error.data })
      if (error instanceof StatusAnswer)
        return sendJson(response, error.status, { errno: String(error.status), errmsg: error.errmsg, data: null })
      log(`failed: ${service} ${path} ${error instanceof Error ? error.stack : error}`)
      sendJson(response, 500, { errno: '500', errmsg: '', data: null })
    }
  }

  function contextOf(headers: IncomingHttpHeaders): CallContext {
    const memberOf = () => chain.sessions.loginOf(headers.authorization)?.member
    return {
      chain,
      headers,
      get member() {
        return memberOf()
      },
      requireMember: () => {
        const member = memberOf()
        if (!member)
          throw headers.authorization ? new Refusal('请先绑定手机号码') : new StatusAnswer(401, '请先登录')
        return member
      },
    }
  }

  const server = createServer((request, response) => {
    answer(request, response).catch((error) => {
      log(`failed: ${request.url} ${error}`)
      response.destroy()
    })
  })
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject)
    server.listen(port, '127.0.0.1', resolve)
  })

  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    chain,
    received,
    /** The calls that a path has received. Needless slashes don't matter. */
    callsTo: (path: string) => received.filter(call => foldPath(call.path) === foldPath(path)),
    fail,
    /** Whether the call that came from this port is waiting because of a fault. */
    holdsBack: (port: number) => [...held].some(socket => !socket.destroyed && socket.remotePort === port),
    heal: () => void faults.splice(0),
    stop: () => new Promise<void>((resolve) => {
      server.close(() => resolve())
      server.closeAllConnections()
    }),
  }
}

export type Services = Awaited<ReturnType<typeof startServices>>

/** Resolves when the call may go on; never for `hang`. */
async function delayOf(fault: Fault) {
  if (fault.kind === 'hang')
    await new Promise(() => {})
  if (fault.kind === 'slow') {
    // Waits in small pieces: on a busy machine this takes longer, as does what a test wants to happen meanwhile.
    const piece = Math.ceil(fault.ms / 100)
    for (let left = fault.ms; left > 0; left -= piece)
      await new Promise(resolve => setTimeout(resolve, piece))
  }
  if ('meanwhile' in fault)
    await fault.meanwhile?.()
}

/** Answers as the fault demands. Returns false if the call still has to be carried out. */
function goWrong(response: ServerResponse, fault: Fault) {
  switch (fault.kind) {
    case 'slow':
      return false
    case 'lost':
      response.destroy()
      return false
    case 'hang':
      return true
    case 'cut':
      response.destroy()
      return true
    case 'html':
      response.writeHead(fault.status ?? 200, { 'content-type': 'text/html' }).end('<html><body><h1>Bad  gateway</h1></body></html>')
      return true
    case 'status':
      sendJson(response, fault.status, { errno: String(fault.status), errmsg: fault.errmsg ?? '', data: null })
      return true
    case 'refusal':
      sendJson(response, 200, { errno: fault.errno, errmsg: fault.errmsg, data: fault.data ?? null })
      return true
    case 'answer':
      sendJson(response, 200, { errno: '0', errmsg: '', data: fault.data })
      return true
  }
}

async function readBody(request: IncomingMessage) {
  const parts: Buffer[] = []
  for await (const part of request)
    parts.push(part)
  return Buffer.concat(parts)
}

function parse(body: Buffer): unknown {
  const text = body.toString()
  try {
    return text ? JSON.parse(text) : undefined
  }
  catch {
    return text
  }
}

function allowBrowsers(request: IncomingMessage, response: ServerResponse) {
  response.setHeader('access-control-allow-origin', '*')
  response.setHeader('access-control-allow-headers', request.headers['access-control-request-headers'] ?? '*')
  response.setHeader('access-control-allow-methods', 'GET, POST, PUT')
}

function sendJson(response: ServerResponse, status: number, body: unknown) {
  response.writeHead(status, { 'content-type': 'application/json' }).end(JSON.stringify(body))
}
