const LONGEST_WAIT = 15_000

/** Loads a picture as an address that holds all of it, so that it can be kept and shown without a network. */
export async function readPicture(url: string): Promise<string> {
  const { data, statusCode, header } = await uni.request({ url, responseType: 'arraybuffer', timeout: LONGEST_WAIT })
  const type = Object.entries<string>(header ?? {}).find(([name]) => name.toLowerCase() === 'content-type')?.[1] ?? ''
  // The login page of a shop's wireless network answers for everything.
  if (statusCode !== 200 || !type.startsWith('image/') || !(data instanceof ArrayBuffer))
    throw new Error(`No picture: ${statusCode} ${type}`)
  return `data:${type};base64,${uni.arrayBufferToBase64(data)}`
}
