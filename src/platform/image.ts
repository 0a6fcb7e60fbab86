import { isSimulated } from './build'

/** Writes a smaller copy of a picture and returns its path. A browser can't do that, and returns the original. */
export async function compressImage(src: string, quality: number, size: { width: number, height?: number }): Promise<string> {
  if (isSimulated)
    return src
  const { tempFilePath } = await uni.compressImage({ src, quality, compressedWidth: size.width, compressedHeight: size.height })
  return tempFilePath
}
