/** Draws the tab bar's icons into src/static/tabbar, in the colours of the page table (run it with tsx). */
import { Buffer } from 'node:buffer'
import { mkdirSync } from 'node:fs'
import { dirname } from 'node:path'
import { fileURLToPath } from 'node:url'
import sharp from 'sharp'
import { PAGES_CONFIG } from '../../pages.config'
import { drawing, svg } from './shapes.mjs'

/** One icon a tab, in the order of the tab bar: outlined, and filled when selected. */
const TAB_ICONS = ['house', 'squares-four', 'barcode', 'shopping-cart-simple', 'user']

async function draw(icon, color, path) {
  const file = fileURLToPath(new URL(`../../src/${path}`, import.meta.url))
  mkdirSync(dirname(file), { recursive: true })
  await sharp(Buffer.from(svg(drawing(icon, color)))).resize(96).png({ palette: true }).toFile(file)
}

const { color, selectedColor, list } = PAGES_CONFIG.tabBar
await Promise.all(list.flatMap(({ iconPath, selectedIconPath }, index) => [
  draw(`${TAB_ICONS[index]}-bold`, color, iconPath),
  draw(`${TAB_ICONS[index]}-fill`, selectedColor, selectedIconPath),
]))
