import { BinaryBitmap, Code128Reader, DecodeHintType, HybridBinarizer, RGBLuminanceSource } from '@zxing/library'
import sharp from 'sharp'

/** Looks for it in every line, not only around the middle. */
const HINTS = new Map([[DecodeHintType.TRY_HARDER, true]])

/** Bars are black; the colours around them would mislead the reader. */
const DARKEST = 60

/** What a till's scanner reads from a picture of the screen. */
export async function readBarcode(picture) {
  const { data, info } = await sharp(picture).removeAlpha().threshold(DARKEST).toColourspace('b-w').raw().toBuffer({ resolveWithObject: true })
  const light = new RGBLuminanceSource(new Uint8ClampedArray(data), info.width, info.height)
  return new Code128Reader().decode(new BinaryBitmap(new HybridBinarizer(light)), HINTS).getText()
}
