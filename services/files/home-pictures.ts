/*
 * Turns the home tab's data into pictures, so that posters and their drawings follow one source.
 * Each group of posters is paired with a layout, and drawn makes a path from a poster's id and a
 * function that draws it later. The layouts share a background with a gradient, and put icons and
 * texts from the poster on it. The merged list is then looked up by path.
 */
import type { Poster } from '../data/home'
import { BANNERS, ICON_ADVERT, MEMBER_ADVERTS, POPUP_ADVERT, SCENES_OF_EATING, TOPICS, TRIALS, WAIST_ADVERT } from '../data/home'
import { food, gradient, svg, words } from './draw'

const INK = '#1B1B1B'

/**
 * The radius rounds only the background. The body is not clipped, so shapes near a rounded corner
 * would stick out.
 */
function ground(width: number, height: number, [light, dark]: Poster['colours'], body: string, radius = 0) {
  return svg(width, height, `<defs>${gradient('ground', light, dark)}</defs><rect width="${width}" height="${height}" rx="${radius}" fill="url(#ground)"/>${body}`)
}

/**
 * The second line follows from the size of the first: with size 54 at y 116, it stands at about
 * 178 with a size of about 25.
 */
function lines({ name, desc }: Poster, x: number, y: number, size: number, colour: string) {
  return words(name, x, y, size, colour, 'start') + words(desc, x, y + size * 1.15, size * 0.46, colour, 'start')
}

function banner(poster: Poster) {
  // The first icon is the main one: it is the largest and is painted last, in front of the others.
  // food throws for an icon it cannot find, so a poster drawn this way needs three valid names.
  const [first, second, third] = poster.icons
  return ground(702, 300, poster.colours, `<circle cx="560" cy="150" r="170" fill="#fff" opacity=".16"/>
    ${food(second, 470, 210, 96)}${food(third, 646, 76, 90)}${food(first, 570, 150, 190)}${lines(poster, 40, 116, 54, '#fff')}`)
}

function topic(poster: Poster) {
  return ground(343, 244, poster.colours, `${food(poster.icons[0], 248, 158, 140)}${words(poster.name, 24, 52, 36, INK, 'start')}${words(poster.desc, 24, 94, 22, '#666', 'start')}`)
}

function strip(poster: Poster) {
  const [first, second, third] = poster.icons
  return ground(702, 190, poster.colours, `<circle cx="560" cy="95" r="130" fill="#fff" opacity=".14"/>
    ${food(second, 456, 120, 76)}${food(third, 654, 120, 80)}${food(first, 556, 96, 140)}${lines(poster, 40, 72, 46, '#fff')}`)
}

/** A card of the recommendations. */
function tall(poster: Poster) {
  // This layout leaves out the poster's desc. The button's text takes the darker end of the
  // background, and its place is the middle of the rectangle: 92 + 80 = 172 and 412 + 22 = 434.
  const [first, second, third] = poster.icons
  return ground(345, 480, poster.colours, `<circle cx="172" cy="300" r="140" fill="#fff" opacity=".16"/>${words(poster.name, 172, 76, 46, '#fff')}
    ${food(third, 76, 200, 84)}${food(second, 272, 200, 88)}${food(first, 172, 310, 180)}<rect x="92" y="412" width="160" height="44" rx="22" fill="#fff"/>${words('去看看', 172, 434, 22, poster.colours[1])}`)
}

function celebration(poster: Poster) {
  const [first, second, third] = poster.icons
  // The last argument, 32, rounds the corners and leaves them transparent, so the page behind
  // shows there.
  return ground(566, 720, poster.colours, `<circle cx="283" cy="380" r="210" fill="#fff" opacity=".14"/>${words(poster.name, 283, 112, 78, '#fff')}${words(poster.desc, 283, 186, 32, '#FFE9C9')}
    ${food(third, 110, 300, 110)}${food(first, 456, 300, 120)}${food(second, 283, 420, 250)}<rect x="133" y="596" width="300" height="80" rx="40" fill="#fff"/>${words('去逛逛', 283, 636, 36, '#D80C18')}`, 32)
}

function square(icon: string, colours: Poster['colours']) {
  return ground(200, 200, colours, food(icon, 100, 100, 140))
}

type Drawings = Record<string, () => string>

const pathOf = (name: string) => `xcx/home/${name}.png`

/**
 * The prefix keeps two drawings of the same posters apart: a banner with the id "a" gets
 * xcx/home/a.png, and its tall card xcx/home/topic-a.png. Without it the later group would replace
 * the earlier one, as ids are the only other part of the path. The poster is read when the picture
 * is drawn, not when the list is made.
 */
function drawn(posters: Poster[], draw: (poster: Poster) => string, prefix = ''): Drawings {
  return Object.fromEntries(posters.map(one => [pathOf(prefix + one.id), () => draw(one)]))
}

/** The pictures of the home tab, by their path. */
export const HOME_PICTURES: Drawings = {
  ...drawn(BANNERS, banner),
  ...drawn(BANNERS, tall, 'topic-'),
  ...drawn(MEMBER_ADVERTS, banner),
  ...drawn(TOPICS, topic),
  ...drawn(TRIALS, ({ icons, colours }) => square(icons[0], colours)),
  ...drawn([WAIST_ADVERT], strip),
  ...drawn([POPUP_ADVERT], celebration),
  ...drawn([ICON_ADVERT], ({ icons }) => svg(120, 120, `<circle cx="60" cy="60" r="58" fill="#fff"/>${food(icons[0], 60, 60, 84)}`)),
  ...Object.fromEntries(SCENES_OF_EATING.map(([id, , icon]) => [pathOf(id), () => square(icon, ['#F0FAF8', '#CDEBE4'])])),
  // This one has no poster behind it. As the last entry it would win over a poster with the id
  // "cookbook".
  [pathOf('cookbook')]: () => ground(400, 200, ['#FFF8EC', '#FBE6C2'], `${food('cooking', 110, 100, 140)}${food('tomato', 240, 116, 90)}${food('egg', 320, 100, 80)}`),
}
