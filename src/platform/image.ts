import { isSimulated } from './build'

/** Writes a smaller copy and answers its path. A browser has no such service and keeps the picture as it is. */
export async function compressImage(src: string, quality: number, size: { width: number, height?: number }): Promise<string> {
  if (isSimulated)
    return src
  const { tempFilePath } = await uni.compressImage({ src, quality, compressedWidth: size.width, compressedHeight: size.height })
  return tempFilePath
}
