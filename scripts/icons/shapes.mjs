import { icons } from '@iconify-json/ph'
import svgpath from 'svgpath'

/** The icon set draws on a square of 256; fonts and pictures here use 1024. */
const SCALE = 4

/** Round marks and buttons reach the edges of their box, as a check box does. */
const isRound = icon => /(?:^|-)circle(?:-fill|-duotone)?$/.test(icon)
const ROUND_SCALE = 1.23
const CENTRE = 512

/** An icon's shapes: each a path and how much it covers. */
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

/** The two-tone form of an icon; one that names its weight is drawn as it is. */
export const twoTone = icon => /-(?:fill|bold)$/.test(icon) ? icon : `${icon}-duotone`

export function drawing(icon, fill) {
  const paths = shapesOf(icon).map(({ path, opacity }) =>
    `<path d="${path.round(0)}"${opacity === 1 ? '' : ` opacity="${opacity}"`}/>`)
  return `<g fill="${fill}">${paths.join('')}</g>`
}

export function svg(content, size = 1024) {
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${size} ${size}">${content}</svg>`
}
