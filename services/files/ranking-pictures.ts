import type { Ranking } from '../data/rankings'
import { food, svg, words } from './draw'

const MIDDLE = 375

/**
 * The head of a ranking's page. It has no background, because the page has its own colour. The upper half stays empty,
 * because the phone's own bars cover it.
 */
export function rankingHeader(title: string, desc: string, icon: string) {
  const side = title.length * 33 + 60
  return svg(750, 276, `${food(icon, MIDDLE - side, 198, 64)}${food(icon, MIDDLE + side, 198, 64)}
    ${words(title, MIDDLE, 174, 66, '#fff')}${words(desc, MIDDLE, 236, 28, 'rgba(255,255,255,.8)')}`)
}

/** The banner with which other pages lead to a ranking. */
export function rankingBanner({ title, desc, icon, colour }: Pick<Ranking, 'title' | 'desc' | 'icon' | 'colour'>) {
  return svg(580, 168, `<rect width="580" height="168" fill="${colour}"/><circle cx="480" cy="90" r="112" fill="#fff" opacity=".12"/>${food(icon, 480, 86, 116)}
    ${words(title, 168, 66, 44, '#fff')}${words(`${desc} ›`, 168, 116, 24, 'rgba(255,255,255,.85)')}`)
}
