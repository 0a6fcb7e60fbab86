import type { TownView } from './streets'
import { drawTown } from './streets'

export interface Shape {
  /** In pixels from the upper left corner of the world, like the `left` and `top` of the view. */
  corners: { x: number, y: number }[]
  strokeWidth: number
  strokeColor: string
  /** If set, the shape is closed and filled. */
  fillColor?: string
}

/** Puts a canvas behind the content of an element, and draws the map on it. */
export function createMapCanvas(element: HTMLElement, onResize: () => void) {
  const canvas = document.createElement('canvas')
  canvas.style.cssText = 'position:absolute;inset:0;width:100%;height:100%'
  element.prepend(canvas)
  const size = () => ({ width: element.clientWidth, height: element.clientHeight })
  const observer = new ResizeObserver(onResize)
  observer.observe(element)

  function draw(view: Omit<TownView, 'width' | 'height'>, shapes: Shape[]) {
    const pen = canvas.getContext('2d')
    const { width, height } = size()
    if (!pen || !width)
      return
    const [pixelsX, pixelsY] = [width, height].map(length => Math.round(length * devicePixelRatio))
    // Setting the size clears the canvas, even if the size stays the same.
    if (canvas.width !== pixelsX || canvas.height !== pixelsY)
      Object.assign(canvas, { width: pixelsX, height: pixelsY })
    pen.setTransform(devicePixelRatio, 0, 0, devicePixelRatio, 0, 0)
    drawTown(pen, { ...view, width, height })
    shapes.forEach(shape => drawShape(pen, view, shape))
  }

  function remove() {
    observer.disconnect()
    canvas.remove()
  }

  return { size, draw, remove }
}

function drawShape(pen: CanvasRenderingContext2D, { left, top }: { left: number, top: number }, { corners, strokeColor, strokeWidth, fillColor }: Shape) {
  pen.beginPath()
  corners.forEach(({ x, y }) => pen.lineTo(x - left, y - top))
  if (fillColor) {
    pen.closePath()
    pen.fillStyle = fillColor
    pen.fill()
  }
  Object.assign(pen, { strokeStyle: strokeColor, lineWidth: strokeWidth })
  pen.stroke()
}
