import { icons } from '@iconify-json/ph'
import svgpath from 'svgpath'

/** The icon set draws on a square of 256; fonts and pictures here use 1024. */
const SCALE = 4

/** Whether an icon has the form of a circle. These are drawn larger, so that they reach the edges of their box. */
const isRound = icon => /(?:^|-)circle(?:-fill|-duotone)?$/.test(icon)
const ROUND_SCALE = 1.23
const CENTRE = 512

/** Returns an icon's shapes, each with its path and opacity. */
export function shapesOf(icon) {
  const found = icons.icons[icon]
  if (!found)
    throw new Error(`The icon set has no "${icon}"`)
  const zoom = isRound(icon) ? ROUND_SCALE : 1
  return [...found.body.matchAll(/<path([^>]*)\/>/g)].map(([, attributes]) => ({
    path: svgpath(attributes.match(/\bd="([^"]+)"/)[1]).scale(SCALE).translate(-CENTRE, -CENTRE).scale(zoom).translate(CENTRE, CENTRE),
    opacity: Number(attributes.match(/\bopacity="([^"]+)"/)?.[1] ?? 1),
  }))
}

/** Returns the name of an icon's two-tone form. A name that contains a weight stays as it is. */
export const twoTone = icon => /-(?:fill|bold)$/.test(icon) ? icon : `${icon}-duotone`

export function drawing(icon, fill) {
  const paths = shapesOf(icon).map(({ path, opacity }) =>
    `<path d="${path.round(0)}"${opacity === 1 ? '' : ` opacity="${opacity}"`}/>`)
  return `<g fill="${fill}">${paths.join('')}</g>`
}

export function svg(content, size = 1024) {
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${size} ${size}">${content}</svg>`
}
