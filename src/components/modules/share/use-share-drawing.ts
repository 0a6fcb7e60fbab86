import type { ComponentPublicInstance } from 'vue'
import type { CodePlace } from './draw-code'
import { nextTick, ref } from 'vue'
import { renderPicture } from '@/utils/canvas-poster'
import { drawPosterWithCode } from './draw-code'

/** The width of the drawn picture, the same on every phone, in pixels. */
export const SHARE_IMAGE_WIDTH = 307
/** The wait after the canvas has got its size, without which the preview draws nothing, in ms. */
const RESIZING_TIME = 50
/** Systems that report too early that they have drawn a picture. They get a fixed time instead. */
const SLOW_SYSTEMS = ['android', 'harmony', 'harmonyos']
const SLOW_DRAWING_TIME = 1000

/** Draws a poster on a canvas of the calling component, which has to use this `canvasId` and `height`. */
export function useShareDrawing(sources: { bgImg: string, miniQrCode: string }) {
  const canvasId = `share_canvas_${Date.now()}_${Math.random().toString(36).slice(2, 10).padEnd(8, '0')}`
  const height = ref(0)
  let last: Promise<unknown> = Promise.resolve()

  /** Draws the poster with the code on it, and returns the picture's file. `scope` is the component with the canvas. */
  async function drawShareImage(scope: ComponentPublicInstance, size: number, left: number, bottom: number): Promise<string> {
    try {
      const pictures = await Promise.all([uni.getImageInfo({ src: sources.bgImg }), uni.getImageInfo({ src: sources.miniQrCode })])
      // Waits for the last drawing, which may still use the canvas although its caller has given up.
      const drawing = last.then(() => draw(scope, pictures, { size, left, bottom }))
      last = drawing.catch(() => {})
      return await drawing
    }
    catch (error) {
      console.error('生成分享图片失败：', error)
      throw error
    }
  }

  async function draw(instance: ComponentPublicInstance, [poster, code]: UniNamespace.GetImageInfoSuccessData[], place: CodePlace) {
    height.value = SHARE_IMAGE_WIDTH * poster.height / poster.width
    await nextTick()
    await new Promise(resolve => setTimeout(resolve, RESIZING_TIME))
    return renderPicture({
      instance,
      canvasId,
      canvasWidth: SHARE_IMAGE_WIDTH,
      canvasHeight: height.value,
      pictures: [{ label: 'poster', src: poster.path }, { label: 'code', src: code.path }],
      draw: (pen, pictures, canvas) => drawPosterWithCode(pen, pictures, canvas, place),
      drawingTime: SLOW_SYSTEMS.includes(uni.getDeviceInfo().osName?.toLowerCase()) ? SLOW_DRAWING_TIME : 0,
    })
  }

  return { canvasId, height, drawShareImage }
}
