import type { RawService } from '../core'
import { Buffer } from 'node:buffer'

const KEY = /^xcx\/[\w-]+\/[\w-]+\.\w+$/

/** The object storage. Saves a file under the key that the app has chosen; the `files` service then serves it. */
export const upload: RawService = async (request, response, _path, body, { uploads }) => {
  const answer = (status: number, content: object) =>
    response.writeHead(status, { 'content-type': 'application/json' }).end(JSON.stringify(content))

  const form = await new Response(new Uint8Array(body), { headers: { 'content-type': request.headers['content-type'] ?? '' } }).formData().catch(() => undefined)
  const file = form?.get('file')
  const key = form?.get('key')
  if (!uploads.isTaken(form?.get('token')))
    return answer(401, { error: 'bad token' })
  if (!(file instanceof Blob) || typeof key !== 'string' || !KEY.test(key))
    return answer(400, { error: 'invalid upload' })
  uploads.files.set(key, Buffer.from(await file.arrayBuffer()))
  answer(200, { key })
}
