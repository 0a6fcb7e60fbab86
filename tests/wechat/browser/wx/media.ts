import { ask } from '../questions'
import { calls } from './call'

/** The only picture in the phone's album, which its camera takes as well. */
async function pickPicture() {
  if (await ask({ answers: ['拍摄', '从相册选择', '取消'] }) === 2)
    throw new Error('cancel')
  const canvas = new OffscreenCanvas(400, 300)
  const pencil = canvas.getContext('2d')!
  pencil.fillStyle = '#7a4'
  pencil.fillRect(0, 0, 400, 300)
  const picture = await canvas.convertToBlob()
  return { path: URL.createObjectURL(picture), size: picture.size }
}

async function readPicture(src: string) {
  const picture = Object.assign(new Image(), { src })
  await picture.decode()
  return { path: src, width: picture.naturalWidth, height: picture.naturalHeight }
}

/** Pictures and videos; a path is an address that this browser can read. */
export const media = calls({
  async chooseImage() {
    const picture = await pickPicture()
    return { tempFiles: [picture], tempFilePaths: [picture.path] }
  },
  async chooseMedia() {
    const { path, size } = await pickPicture()
    return { type: 'image', tempFiles: [{ tempFilePath: path, size, fileType: 'image' }] }
  },
  getImageInfo: ({ src }: { src: string }) => readPicture(src),
  compressImage: ({ src }: { src: string }) => ({ tempFilePath: src }),
  async getFileInfo({ filePath }: { filePath: string }) {
    return { size: (await (await fetch(filePath)).blob()).size }
  },
  async canvasToTempFilePath({ canvas }: { canvas: HTMLCanvasElement }) {
    const picture = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve))
    if (!picture)
      throw new Error('nothing is drawn')
    return { tempFilePath: URL.createObjectURL(picture) }
  },
  async previewImage({ urls, current = urls[0] }: { urls: string[], current?: string }) {
    await ask({ picture: current, answers: ['关闭'] })
  },
  async saveImageToPhotosAlbum({ filePath }: { filePath: string }) {
    await readPicture(filePath)
  },
})
