import { isAndroid, isApp } from './build'
import { readPicture } from './picture-data'

/** Downloads a picture and returns the path of its file. */
export async function downloadPicture(url: string): Promise<string> {
  const { statusCode, tempFilePath } = await uni.downloadFile({ url })
  if (statusCode !== 200)
    throw new Error(`No picture: ${statusCode} ${url}`)
  return tempFilePath
}

/** The same for a picture that a canvas will draw: WeChat on Android can't read the files that it has downloaded. */
export async function downloadForDrawing(url: string): Promise<string> {
  if (isApp || !isAndroid())
    return downloadPicture(url)
  const [, data] = (await readPicture(url)).split(',')
  if (!data)
    throw new Error('图片数据为空')
  const filePath = `${uni.env.USER_DATA_PATH}/qrcode_${Date.now()}.png`
  await new Promise((success, fail) => uni.getFileSystemManager().writeFile({ filePath, data, encoding: 'base64', success, fail }))
  return filePath
}
