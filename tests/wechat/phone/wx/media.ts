import { ask } from '../questions'
import { calls } from './call'

/** Opens the phone's album. */
function chooseFiles(accept: string, count: number) {
  const input = Object.assign(document.createElement('input'), { type: 'file', accept, multiple: count > 1 })
  return new Promise<File[]>((resolve, reject) => {
    input.onchange = () => resolve([...input.files ?? []].slice(0, count))
    input.oncancel = () => reject(new Error('cancel'))
    input.click()
  })
}

async function readPicture(src: string) {
  const picture = Object.assign(new Image(), { src })
  await picture.decode()
  return { path: src, width: picture.naturalWidth, height: picture.naturalHeight }
}

/** Pictures and videos; a path is an address that this browser can read. */
export const media = calls({
  async chooseImage({ count = 9 }: { count?: number }) {
    const tempFiles = (await chooseFiles('image/*', count)).map(file => ({ path: URL.createObjectURL(file), size: file.size }))
    return { tempFiles, tempFilePaths: tempFiles.map(({ path }) => path) }
  },
  async chooseMedia({ count = 9, mediaType = ['image', 'video'] }: { count?: number, mediaType?: string[] }) {
    const files = await chooseFiles(mediaType.map(type => `${type}/*`).join(), count)
    return { tempFiles: files.map(file => ({ tempFilePath: URL.createObjectURL(file), size: file.size, fileType: file.type.split('/')[0] })) }
  },
  getImageInfo: ({ src }: { src: string }) => readPicture(src),
  compressImage: ({ src }: { src: string }) => ({ tempFilePath: src }),
  async getFileInfo({ filePath }: { filePath: string }) {
    return { size: (await (await fetch(filePath)).blob()).size }
  },
  async previewImage({ urls, current = urls[0] }: { urls: string[], current?: string }) {
    await ask({ picture: current, answers: ['关闭'] })
  },
  async saveImageToPhotosAlbum({ filePath }: { filePath: string }) {
    await readPicture(filePath)
  },
})
