import { isSimulated } from './build'
import { isPermitted } from './permissions'
import { downloadPicture } from './picture-file'

/** Puts a picture into the phone's album; a web address is fetched first, which the phone's own call does not do. */
export async function saveToAlbum(picture: string) {
  const filePath = /^https?:/.test(picture) ? await downloadPicture(picture) : picture
  if (!isSimulated)
    return void await uni.saveImageToPhotosAlbum({ filePath })
  if (!isPermitted('album', '', 0))
    throw new Error('saveImageToPhotosAlbum:fail auth deny')
}
