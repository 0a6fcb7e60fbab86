import { BinaryBitmap, Code128Reader, DecodeHintType, HybridBinarizer, RGBLuminanceSource } from '@zxing/library'
import sharp from 'sharp'

/** Makes the reader look for the barcode in the whole picture, not only around its middle. */
const HINTS = new Map([[DecodeHintType.TRY_HARDER, true]])

/** Everything lighter than this becomes white, because the colours around the black bars would mislead the reader. */
const DARKEST = 60

/** Reads the barcode in a screenshot, as the scanner at a till does. */
export async function readBarcode(picture) {
  const { data, info } = await sharp(picture).removeAlpha().threshold(DARKEST).toColourspace('b-w').raw().toBuffer({ resolveWithObject: true })
  const light = new RGBLuminanceSource(new Uint8ClampedArray(data), info.width, info.height)
  return new Code128Reader().decode(new BinaryBitmap(new HybridBinarizer(light)), HINTS).getText()
}
