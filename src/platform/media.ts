import { isApp } from './build'

/** A picture or a video that the customer chose; it lies on the phone. */
export interface MediaFile {
  type: 'image' | 'video'
  path: string
  extension: string
}

export type MediaSource = 'album' | 'camera'

const BOTH_SOURCES: MediaSource[] = ['album', 'camera']

/** The preview's paths name no file; its files do. */
function toMedia(type: MediaFile['type'], path: string, name = path): MediaFile {
  const [, extension = type === 'image' ? 'jpg' : 'mp4'] = /\.(\w{1,5})$/.exec(name) ?? []
  return { type, path, extension }
}

/** Fails when the customer chooses nothing. */
export async function pickImages(count: number, sourceType = BOTH_SOURCES): Promise<MediaFile[]> {
  if (!isApp) {
    const paths = await chooseMedia({ count, sourceType, mediaType: ['image'] })
    return paths.map(path => toMedia('image', path))
  }
  const { tempFiles, tempFilePaths } = await uni.chooseImage({ count, sourceType })
  const names = [tempFiles].flat().map(file => 'name' in file ? file.name : undefined)
  return [tempFilePaths].flat().map((path, place) => toMedia('image', path, names[place]))
}

export async function pickVideo(): Promise<MediaFile> {
  const camera = 'back'
  if (!isApp) {
    const [path] = await chooseMedia({ count: 1, sourceType: BOTH_SOURCES, mediaType: ['video'], camera })
    return toMedia('video', path)
  }
  const { tempFilePath, tempFile } = await uni.chooseVideo({ sourceType: BOTH_SOURCES, camera, compressed: true })
  return toMedia('video', tempFilePath, tempFile?.name)
}

function chooseMedia(options: UniApp.ChooseMediaOption) {
  return new Promise<string[]>((resolve, reject) => uni.chooseMedia({
    ...options,
    success: ({ tempFiles }) => resolve(tempFiles.map(({ tempFilePath }) => tempFilePath)),
    fail: reject,
  }))
}

/** Leads to the settings when the camera was refused there; a cancelled choice needs nothing. */
export function openSettingsIfCameraRefused() {
  if (uni.getAppAuthorizeSetting?.().cameraAuthorized !== 'denied')
    return
  if (isApp)
    uni.openAppAuthorizeSetting()
  else
    uni.openSetting()
}
