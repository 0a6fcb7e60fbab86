/** Records the short film of a dish that the services show for some goods (run it with tsx). */
import { Buffer } from 'node:buffer'
import { mkdirSync, writeFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { chromium } from 'playwright-core'
import { food, svg } from '../../services/files/draw'
import { findChromium } from '../setup.mjs'

const THINGS = ['shallow-pan-of-food', 'tomato', 'leafy-green', 'shrimp', 'lemon', 'fish']

/** Runs in the browser: draws things that fall into a pan, and records them. */
async function record(pictures) {
  const [width, height, seconds] = [640, 360, 4]
  const canvas = Object.assign(document.createElement('canvas'), { width, height })
  const pen = canvas.getContext('2d')
  const [pan, ...things] = await Promise.all(pictures.map(async (picture) => {
    const image = Object.assign(new Image(), { src: `data:image/svg+xml,${encodeURIComponent(picture)}` })
    await image.decode()
    return image
  }))
  const recorder = new MediaRecorder(canvas.captureStream(24), { mimeType: 'video/mp4;codecs=avc1.42E01E', videoBitsPerSecond: 300_000 })
  const parts = []
  recorder.ondataavailable = ({ data }) => parts.push(data)
  const stopped = new Promise(resolve => recorder.onstop = resolve)
  recorder.start()

  const begin = performance.now()
  for (let time = 0; time < seconds; time = (performance.now() - begin) / 1000) {
    pen.fillStyle = '#EAF5F2'
    pen.fillRect(0, 0, width, height)
    things.forEach((thing, place) => {
      const fallen = Math.min(1, Math.max(0, time - place * 0.5))
      if (fallen < 1)
        pen.drawImage(thing, 190 + place * 50, -90 + fallen ** 2 * 260, 80, 80)
    })
    pen.drawImage(pan, 200, 110 + 4 * Math.sin(time * 8), 240, 240)
    await new Promise(requestAnimationFrame)
  }
  recorder.stop()
  await stopped
  return Array.from(new Uint8Array(await new Blob(parts).arrayBuffer()))
}

const browser = await chromium.launch({ executablePath: findChromium() })
const page = await browser.newPage()
const film = await page.evaluate(record, THINGS.map(name => svg(240, 240, food(name, 120, 120, 220))))
await browser.close()

const folder = fileURLToPath(new URL('../../services/files/public/xcx/goods-page/', import.meta.url))
mkdirSync(folder, { recursive: true })
writeFileSync(`${folder}dish.mp4`, Buffer.from(film))
