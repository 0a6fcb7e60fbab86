/** Draws the phone app's own pictures into src/static/app. */
import { Buffer } from 'node:buffer'
import { mkdirSync } from 'node:fs'
import { dirname } from 'node:path'
import { fileURLToPath } from 'node:url'
import sharp from 'sharp'
import { drawing, svg } from './shapes.mjs'

async function draw(path, picture, width) {
  const file = fileURLToPath(new URL(`../../src/static/app/qorapp/${path}.png`, import.meta.url))
  mkdirSync(dirname(file), { recursive: true })
  await sharp(Buffer.from(picture), { density: 144 }).resize(width).png({ palette: true }).toFile(file)
}

const GRADIENT = '<defs><linearGradient id="green"><stop stop-color="#00A078"/><stop offset="1" stop-color="#005A46"/></linearGradient></defs>'

const loginButton = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 279 40">${GRADIENT}
  <rect width="279" height="40" rx="20" fill="url(#green)"/>
  <text x="139.5" y="26" fill="#fff" font-family="Noto Sans CJK SC" font-size="16" font-weight="500" text-anchor="middle">本机号码一键登录</text></svg>`

const appleLogo = svg(`<circle cx="512" cy="512" r="504" fill="#fff" stroke="#DDD" stroke-width="16"/>
  <g transform="translate(205 180) scale(.6)">${drawing('apple-logo-fill', '#000')}</g>`)

await draw('imgs/page_close', svg(drawing('x-bold', '#FFFFFF')), 96)
await draw('imgs/login/logo', svg(GRADIENT + drawing('shopping-cart-simple-fill', 'url(#green)')), 180)
await draw('imgs/login/btn_single_sign', loginButton, 837)
await draw('imgs/checkbox/unchecked', svg(drawing('circle', '#BBBBBB')), 48)
await draw('icons/success', svg(drawing('check-circle-fill', '#005A46')), 48)
await draw('icons/apple', appleLogo, 132)

const TILES = [['#00A078', 176, 176], ['#F9A826', 544, 176], ['#FF6A4D', 176, 544], ['#378FFF', 544, 544]]
await draw('imgs/index/all-category', svg(TILES.map(([colour, x, y]) =>
  `<rect x="${x}" y="${y}" width="304" height="304" rx="92" fill="${colour}"/>`).join('')), 132)
