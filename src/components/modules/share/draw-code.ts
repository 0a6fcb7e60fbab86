import type { PicturePen } from '@/utils/canvas-poster'
import { addRoundedRectPath } from '@/utils/canvas-poster'

/** Where the code lies on a poster, in pixels. */
export interface CodePlace {
  size: number
  left: number
  bottom: number
}

const RADIUS = 10

export function drawPosterWithCode<Picture>(pen: PicturePen<Picture>, [poster, code]: Picture[], { width, height }: { width: number, height: number }, { size, left, bottom }: CodePlace) {
  const top = height - size - bottom
  pen.clearRect(0, 0, width, height)
  pen.drawImage(poster, 0, 0, width, height)
  pen.save()
  addRoundedRectPath(pen, left, top, size, size, RADIUS)
  pen.clip()
  pen.drawImage(code, left, top, size, size)
  pen.restore()
}
