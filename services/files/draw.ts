import { createRequire } from 'node:module'

const load = createRequire(import.meta.url)

interface IconSet { icons: Record<string, { body: string, width?: number, height?: number }>, width?: number, height?: number }

const sets = new Map<string, IconSet>()

/** Reads an icon set only when the first picture needs it, because the sets are large. */
function iconSet(name: string) {
  if (!sets.has(name))
    sets.set(name, load(`@iconify-json/${name}/icons.json`) as IconSet)
  return sets.get(name)!
}

function placeIcon(set: IconSet, name: string, x: number, y: number, size: number, colour = '') {
  const icon = set.icons[name]
  if (!icon)
    throw new Error(`No icon ${name}`)
  const width = icon.width ?? set.width ?? 16
  const height = icon.height ?? set.height ?? 16
  return `<svg x="${x - size / 2}" y="${y - size / 2}" width="${size}" height="${size}" viewBox="0 0 ${width} ${height}" color="${colour}">${icon.body}</svg>`
}

export const hasFood = (name: string) => name in iconSet('fluent-emoji-flat').icons

/** A coloured drawing of a thing, its middle at x, y. */
export function food(name: string, x: number, y: number, size: number) {
  return placeIcon(iconSet('fluent-emoji-flat'), name, x, y, size)
}

/** A one-coloured sign, its middle at x, y. */
export function sign(name: string, x: number, y: number, size: number, colour: string) {
  return placeIcon(iconSet('mingcute'), name, x, y, size, colour)
}

/** A picture that can be stretched to any size, as a photo can. */
export function svg(width: number, height: number, body: string) {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" preserveAspectRatio="none">${body}</svg>`
}

export function gradient(id: string, from: string, to: string) {
  return `<linearGradient id="${id}" x1="0" y1="0" x2="1" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`
}

/** Fades the lower end of a picture into a colour, usually that of the page. */
export function fadeOut(width: number, height: number, length: number, to: string) {
  return `<defs><linearGradient id="end" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${to}" stop-opacity="0"/><stop offset="1" stop-color="${to}"/></linearGradient></defs><rect y="${height - length}" width="${width}" height="${length}" fill="url(#end)"/>`
}

export function words(text: string, x: number, y: number, size: number, colour: string, anchor: 'middle' | 'start' = 'middle') {
  return `<text x="${x}" y="${y}" font-family="PingFang SC,Noto Sans CJK SC,Noto Sans SC,sans-serif" font-weight="700" font-size="${size}" fill="${colour}" text-anchor="${anchor}" dominant-baseline="central">${text}</text>`
}
