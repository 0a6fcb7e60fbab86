import { isSimulated } from './build'
import { isPermitted } from './permissions'
import { downloadPicture } from './picture-file'

/** Saves a picture in the phone's album. Downloads a web address first, because the phone saves only files. */
export async function saveToAlbum(picture: string) {
  const filePath = /^https?:/.test(picture) ? await downloadPicture(picture) : picture
  if (!isSimulated)
    return void await uni.saveImageToPhotosAlbum({ filePath })
  if (!isPermitted('album', '', 0))
    throw new Error('saveImageToPhotosAlbum:fail auth deny')
}
