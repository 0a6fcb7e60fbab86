import { food, svg, words } from './draw'

const MIDDLE = 375

/** The head of a ranking's page, on no ground: the page has a colour of its own. The phone's own bars lie over its upper half. */
export function rankingHeader(title: string, desc: string, icon: string) {
  const side = title.length * 33 + 60
  return svg(750, 276, `${food(icon, MIDDLE - side, 184, 76)}${food(icon, MIDDLE + side, 184, 76)}
    ${words(title, MIDDLE, 174, 66, '#fff')}${words(desc, MIDDLE, 236, 28, 'rgba(255,255,255,.8)')}`)
}
