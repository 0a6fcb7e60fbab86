import { isSimulated } from './build'

/** Puts a picture into the phone's album; a web address is fetched first, which the phone's own call does not do. */
export async function saveToAlbum(picture: string) {
  const filePath = /^https?:/.test(picture) ? await download(picture) : picture
  if (!isSimulated)
    await uni.saveImageToPhotosAlbum({ filePath })
}

async function download(url: string) {
  const { statusCode, tempFilePath } = await uni.downloadFile({ url })
  if (statusCode !== 200)
    throw new Error(`No picture to save: ${statusCode} ${url}`)
  return tempFilePath
}
