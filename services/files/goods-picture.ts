/*
 * Turns a short name into a picture of goods in a package, so that goods need no image files. The
 * name is split into a form, an icon and a tint; the tint gives the background and the package
 * colour, and the form picks the function that draws the package around the icon. All three parts
 * are checked before anything is drawn, and a name that fails gives undefined instead of an error.
 */
import { food, gradient, hasFood, svg } from './draw'

/** For each tint, the two soft colours of the background, and the colour of the package. */
const TINTS = [
  ['#FFF8EC', '#FBE6C2', '#E8833A'],
  ['#F1FAF0', '#D6EFD3', '#3C9A5F'],
  ['#FFF3F1', '#FBDAD4', '#D65745'],
  ['#F0F8FD', '#D0E8F7', '#3D86BE'],
  ['#FFFBEA', '#FAEDB5', '#D9A321'],
  ['#F7F3FD', '#E3D8F6', '#7C62B5'],
  ['#F0FAF8', '#CDEBE4', '#1E8C78'],
  ['#FDF4F8', '#F7D9E6', '#C2557F'],
]

/**
 * The shadow has its middle at 252, just under the package's foot. It has to come first in a form,
 * so that the package covers its upper half.
 */
const ground = (width: number) => `<ellipse cx="150" cy="252" rx="${width}" ry="11" fill="#000" opacity=".08"/>`
const shine = (x: number, y: number, height: number) => `<rect x="${x}" y="${y}" width="9" height="${height}" rx="4.5" fill="#fff" opacity=".35"/>`
/**
 * An icon of 1.35 times the radius just fits in the circle: half the diagonal of that square is
 * about 0.95 of the radius. For a radius of 52 the icon is 70.2 wide.
 */
const label = (icon: string, y: number, radius: number) => `<circle cx="150" cy="${y}" r="${radius}" fill="#fff"/>${food(icon, 150, y, radius * 1.35)}`

/** Draws goods in each kind of package, for a picture of 300 by 300. The package stands on the ground at 250. */
const FORMS: Record<string, (icon: string, colour: string) => string> = {
  loose: icon => ground(85) + food(icon, 150, 152, 200),
  // Later shapes cover earlier ones, so the third icon, lower and larger, stands in front of the
  // two behind it.
  tray: icon => `${ground(115)}<path d="M38 120h224l-20 118a14 14 0 0 1-14 12H72a14 14 0 0 1-14-12z" fill="#fff"/><path d="M30 112h240a8 8 0 0 1 0 18H30a8 8 0 0 1 0-18z" fill="#E9EEF0"/>${food(icon, 96, 150, 96)}${food(icon, 204, 150, 96)}${food(icon, 150, 172, 112)}`,
  bag: (icon, colour) => `${ground(85)}<path d="M78 58q72 14 144 0l8 178q-80 26-160 0z" fill="${colour}"/><path d="M76 50h148v18q-74 14-148 0z" fill="#fff" opacity=".55"/>${label(icon, 158, 52)}${shine(90, 84, 130)}`,
  pouch: (icon, colour) => `${ground(95)}<rect x="62" y="66" width="176" height="184" rx="14" fill="${colour}"/><path d="M62 92V80a14 14 0 0 1 14-14h148a14 14 0 0 1 14 14v12z" fill="#fff" opacity=".4"/><circle cx="150" cy="79" r="5" fill="#fff"/>${label(icon, 166, 56)}${shine(74, 108, 110)}`,
  // The right side is painted twice, the second time in black at .18, to make it darker than the
  // front. The front's middle is 48 + 178 / 2 = 137, while a label is drawn at 150, hence the
  // shift by -13.
  box: (icon, colour) => `${ground(110)}<path d="M48 92l26-26h178l-26 26z" fill="${colour}" opacity=".65"/><path d="M226 92l26-26v158l-26 26z" fill="${colour}"/><path d="M226 92l26-26v158l-26 26z" opacity=".18"/><rect x="48" y="92" width="178" height="158" fill="${colour}"/><g transform="translate(-13 0)">${label(icon, 170, 56)}</g>`,
  carton: (icon, colour) => `${ground(70)}<path d="M92 96l20-38h76l20 38z" fill="#fff"/><rect x="112" y="42" width="76" height="18" rx="3" fill="${colour}"/><rect x="92" y="96" width="116" height="154" rx="4" fill="${colour}"/>${label(icon, 172, 46)}`,
  bottle: (icon, colour) => `${ground(62)}<rect x="130" y="28" width="40" height="26" rx="5" fill="#4B5B57"/><path d="M134 54h32v24q38 20 38 62v92a18 18 0 0 1-18 18h-72a18 18 0 0 1-18-18v-92q0-42 38-62z" fill="${colour}"/>${label(icon, 178, 42)}${shine(106, 138, 88)}`,
  jar: (icon, colour) => `${ground(80)}<rect x="82" y="70" width="136" height="30" rx="8" fill="${colour}"/><path d="M88 100h124q14 12 14 32v98a20 20 0 0 1-20 20H94a20 20 0 0 1-20-20v-98q0-20 14-32z" fill="#fff" stroke="${colour}" stroke-width="3"/>${food(icon, 150, 178, 106)}`,
  can: (icon, colour) => `${ground(66)}<path d="M100 54h100l12 20v158l-12 18H100l-12-18V74z" fill="${colour}"/><ellipse cx="150" cy="56" rx="50" ry="8" fill="#D9E0E0"/>${label(icon, 158, 48)}${shine(98, 86, 138)}`,
  // The white opening is painted over the bowl's upper edge, and the food after both, so it seems
  // to lie in the bowl.
  bowl: (icon, colour) => `${ground(85)}<path d="M44 134h212q-6 92-66 116h-80q-60-24-66-116z" fill="${colour}"/><ellipse cx="150" cy="134" rx="106" ry="22" fill="#fff"/>${food(icon, 150, 118, 124)}`,
}

/** Draws the picture of a goods by the picture's name, "<form>_<icon>_<tint>". Undefined for any other name. */
export function goodsPicture(name: string) {
  const [form, icon, tint] = name.split('_')
  // The tint is an index from 0 to 7. A missing or unknown one finds no row, and the empty list
  // then leaves colour undefined for the check below.
  const [light, dark, colour] = TINTS[Number(tint)] ?? []
  // The icon is checked here because food throws for an unknown one. It comes last, so a wrong
  // tint or form is refused without reading the icon set. Object.hasOwn keeps out names that plain
  // objects inherit, such as "constructor".
  if (!colour || !Object.hasOwn(FORMS, form) || !hasFood(icon))
    return undefined
  return svg(300, 300, `<defs>${gradient('ground', light, dark)}</defs><rect width="300" height="300" fill="url(#ground)"/>${FORMS[form](icon, colour)}`)
}
