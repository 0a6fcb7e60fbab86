import { owner } from '../owner'
import { ask } from '../questions'
import { call, calls } from './call'

interface Pick { count?: number, sourceType?: string[] }

const ALBUM = ['#7a4', '#c53', '#48b', '#eb3']

/** Takes one picture with the camera, or picks as many pictures of the album as the app allows. */
async function pickPictures({ count = 9, sourceType = ['album', 'camera'] }: Pick) {
  const answer = sourceType.length > 1 ? await ask({ answers: ['拍摄', '从相册选择', '取消'] }) : Number(sourceType[0] === 'album')
  if (answer === 2)
    throw new Error('cancel')
  return Promise.all(ALBUM.slice(0, answer === 1 ? count : 1).map(drawPicture))
}

export async function drawPicture(colour: string) {
  const canvas = new OffscreenCanvas(400, 300)
  const pencil = canvas.getContext('2d')!
  pencil.fillStyle = colour
  pencil.fillRect(0, 0, 400, 300)
  const picture = await canvas.convertToBlob()
  return { path: URL.createObjectURL(picture), size: picture.size }
}

/** Files that the mini program has written, as `data:` addresses by path. All are SVG, like the services' pictures. */
const written = new Map<string, string>()

export const fileSystem = {
  env: { USER_DATA_PATH: 'wxfile://usr' },
  getFileSystemManager: () => ({
    writeFile: call('writeFile', ({ filePath, data, encoding }: { filePath: string, data: string, encoding: 'base64' }) =>
      void written.set(filePath, `data:image/svg+xml;${encoding},${data}`)),
  }),
}

async function readPicture(path: string) {
  const src = written.get(path) ?? path
  const picture = Object.assign(new Image(), { src })
  await picture.decode()
  return { path: src, width: picture.naturalWidth, height: picture.naturalHeight }
}

/** WeChat's calls for pictures and videos. A file's path here is an address that the browser can load. */
export const media = calls({
  async chooseImage(options: Pick) {
    const tempFiles = await pickPictures(options)
    return { tempFiles, tempFilePaths: tempFiles.map(({ path }) => path) }
  },
  async chooseMedia(options: Pick) {
    const pictures = await pickPictures(options)
    return { type: 'image', tempFiles: pictures.map(({ path, size }) => ({ tempFilePath: path, size, fileType: 'image' })) }
  },
  getImageInfo: ({ src }: { src: string }) => readPicture(src),
  /** Every video has the same size here. */
  getVideoInfo: () => ({ width: 640, height: 360 }),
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
  async showShareImageMenu({ path }: { path: string }) {
    if (await ask({ picture: path, answers: ['发送给朋友', '取消'] }))
      throw new Error('cancel')
  },
  async previewImage({ urls, current = urls[0] }: { urls: string[], current?: string }) {
    await ask({ picture: current, answers: ['关闭'] })
  },
  async saveImageToPhotosAlbum({ filePath }: { filePath: string }) {
    if (!await owner('opensAlbum'))
      throw new Error('auth deny')
    await readPicture(filePath)
  },
})
