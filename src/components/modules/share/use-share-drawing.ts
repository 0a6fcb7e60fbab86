import type { ComponentPublicInstance } from 'vue'
import type { CodePlace } from './draw-code'
import { nextTick, ref } from 'vue'
import { renderPicture } from '@/utils/canvas-poster'
import { drawPosterWithCode } from './draw-code'

/** In pixels, on every phone. */
export const SHARE_IMAGE_WIDTH = 307
/** The preview draws nothing on a canvas that has only just got its size. */
const RESIZING_TIME = 50
/** Android says that it has drawn before it has. */
const SLOW_SYSTEMS = ['android', 'harmony', 'harmonyos']
const SLOW_DRAWING_TIME = 1000

/** Draws on a canvas of the page, which takes its id and height from here. */
export function useShareDrawing(sources: { bgImg: string, miniQrCode: string }) {
  const canvasId = `share_canvas_${Date.now()}_${Math.random().toString(36).slice(2, 10).padEnd(8, '0')}`
  const height = ref(0)
  let last: Promise<unknown> = Promise.resolve()

  /** Draws the poster with the code in it and gives its file. `scope` is the component with the canvas. */
  async function drawShareImage(scope: ComponentPublicInstance, size: number, left: number, bottom: number): Promise<string> {
    try {
      const pictures = await Promise.all([uni.getImageInfo({ src: sources.bgImg }), uni.getImageInfo({ src: sources.miniQrCode })])
      // A drawing that nobody waits for any longer may still be on the canvas.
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
