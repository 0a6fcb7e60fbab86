import { isSimulated } from './build'
import { simulated } from './simulator'

/** A part of the window, in device pixels. */
export interface CaptureRegion {
  windowWidth: number
  left: number
  top: number
  width: number
  height: number
  /** 100 is the best. */
  quality: number
}

export interface ScreenCapture {
  /** Calls `done` with the path of the picture, or with nothing if there is none. */
  captureScreenRegionByJs: (region: CaptureRegion, done: (path?: string) => void) => void
}

const FAILURE = '失败'

const simulatedCapture = /* @__PURE__ */ simulated('screen-capture', '截屏插件', ['正常', FAILURE])

/** Phone app only: takes a picture of what is on the screen. */
export function captureScreen(region: CaptureRegion): Promise<string | undefined> {
  if (isSimulated)
    return Promise.resolve(simulatedCapture() === FAILURE ? undefined : drawRegion(region))
  const plugin: ScreenCapture = uni.requireNativePlugin('qor-screen-capture')
  return new Promise(done => plugin.captureScreenRegionByJs(region, done))
}

/** Draws a placeholder, because a browser can't take a picture of its own window. */
function drawRegion({ width, height }: CaptureRegion) {
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const pen = canvas.getContext('2d')
  if (!pen)
    return
  pen.fillStyle = '#EAF5F2'
  pen.fillRect(0, 0, width, height)
  pen.fillStyle = '#005A46'
  pen.font = '20px sans-serif'
  pen.textAlign = 'center'
  pen.fillText('页面截图', width / 2, height / 2)
  return canvas.toDataURL()
}
