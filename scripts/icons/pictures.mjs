/** Draws the pictures for the base components, into the folder of the chain's files. */
import { Buffer } from 'node:buffer'
import { mkdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import sharp from 'sharp'
import { GRADIENT_ICONS, ICONS } from './names.mjs'
import { drawing, svg } from './shapes.mjs'

const folder = fileURLToPath(new URL('../../services/files/public/qorapp/', import.meta.url))
for (const name of ['icons', 'imgs'])
  mkdirSync(folder + name, { recursive: true })

const rasterize = (content, size) => sharp(Buffer.from(svg(content)), { density: 72 * size / 1024 }).resize(size, size)
const writePng = (path, content, size) => rasterize(content, size).png().toFile(`${folder}${path}.png`)

const GRADIENT = `<defs><linearGradient id="brand" gradientUnits="userSpaceOnUse" x1="128" y1="128" x2="896" y2="896">
<stop stop-color="#00A078"/><stop offset="1" stop-color="#005A46"/></linearGradient></defs>`

for (const name of GRADIENT_ICONS)
  await writePng(`icons/${name}`, GRADIENT + drawing(ICONS[name], 'url(#brand)'), 132)

await writePng('imgs/i_pop_close', drawing('x-circle', '#FFFFFF'), 120)

/** An empty basket on a soft round ground, with a few sparks. */
function emptyState(ground, line) {
  const place = (icon, fill, x, y, scale) => `<g transform="translate(${x} ${y}) scale(${scale})">${drawing(icon, fill)}</g>`
  return [
    `<circle cx="512" cy="540" r="400" fill="${ground}"/>`,
    `<ellipse cx="512" cy="800" rx="250" ry="26" fill="${line}" opacity=".18"/>`,
    place('basket-duotone', line, 212, 220, 0.59),
    place('sparkle-fill', line, 760, 130, 0.14),
    place('leaf-duotone', line, 90, 250, 0.17),
  ].join('')
}

await writePng('imgs/empty-v2', emptyState('#EAF5F1', '#7DB8A6'), 440)
await writePng('imgs/empty_opacity', `<g opacity=".55">${emptyState('#EAF5F1', '#7DB8A6')}</g>`, 440)

const FRAMES = 24
const DOTS = 3

/** Three dots that swell one after the other. */
function loadingFrame(frame) {
  return Array.from({ length: DOTS }, (_, dot) => {
    const phase = 2 * Math.PI * (frame / FRAMES - dot / (DOTS + 2))
    const swell = (1 + Math.cos(phase)) / 2
    return `<circle cx="${212 + 300 * dot}" cy="512" r="${70 + 50 * swell}" fill="${swell > 0.5 ? '#00A078' : '#5FBFA5'}"/>`
  }).join('')
}

const frames = await Promise.all(Array.from({ length: FRAMES }, (_, frame) => rasterize(loadingFrame(frame), 160).png().toBuffer()))
await sharp(frames, { join: { animated: true } })
  .gif({ loop: 0, delay: Array.from({ length: FRAMES }).fill(40), dither: 0, colours: 8 })
  .toFile(`${folder}imgs/loading_v2.1.gif`)
