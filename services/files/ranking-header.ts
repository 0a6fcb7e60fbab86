import { food, svg, words } from './draw'

const MIDDLE = 375

/** The head of a ranking's page, on no ground: the page has a colour of its own. */
export function rankingHeader(title: string, desc: string, icon: string) {
  const side = title.length * 29 + 56
  return svg(750, 240, `${food(icon, MIDDLE - side, 146, 72)}${food(icon, MIDDLE + side, 146, 72)}
    ${words(title, MIDDLE, 134, 58, '#fff')}${words(desc, MIDDLE, 192, 26, 'rgba(255,255,255,.8)')}`)
}
