import { appConfig } from '@/constants/app'
import { settings } from '@/constants/settings'

const UPLOAD_TIMEOUT = 60_000

const usedKeys = new Set<string>()

/** Returns a new key each time. Files of the same millisecond could get the same one, and would replace each other. */
function createObjectKey(folder: string, extension: string): string {
  const key = `xcx/${folder}/${Date.now()}-${Math.floor(Math.random() * 1000)}.${extension}`
  if (usedKeys.has(key))
    return createObjectKey(folder, extension)
  usedKeys.add(key)
  return key
}

/** Uploads a file from the phone and returns its public address. */
export async function uploadToObjectStorage(filePath: string, folder: string, extension: string, token: string): Promise<string> {
  const { statusCode, data } = await uni.uploadFile({
    url: settings.uploadUrl,
    filePath,
    name: 'file',
    formData: { token, key: createObjectKey(folder, extension) },
    timeout: UPLOAD_TIMEOUT,
  })
  const key = statusCode === 200 && readKey(data)
  if (!key)
    throw new Error(`Upload refused with status ${statusCode}`)
  return `${appConfig.qiniuBucketURLPrefix}/${key}`
}

function readKey(answer: string): string | undefined {
  try {
    return JSON.parse(answer)?.key
  }
  catch {}
}
