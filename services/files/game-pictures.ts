/*
 * Draws the pictures of a dice game as SVG text and lists them by path. The values in the list are
 * functions, so loading the module builds little more than a gradient, and the icon sets are not
 * read until a picture is asked for.
 */
import { food, gradient, sign, svg, words } from './draw'

/**
 * Pictures that fill with url(#red) must put this text in their own defs, as an SVG finds the id
 * only within itself.
 */
const RED = gradient('red', '#E2533F', '#A61D1D')

/** A picture for a whole page. Its button is drawn where the app reacts to a tap. */
function gate(line: string, button: string) {
  // The button's text is centred on its rectangle: 132 + 486 / 2 = 375 across, and 1296 + 124 / 2
  // = 1358 down, with 2 more for the look of the glyphs.
  return () => svg(750, 1624, `<defs>${RED}</defs><rect width="750" height="1624" fill="url(#red)"/><circle cx="375" cy="640" r="300" fill="#FFE2A8" opacity=".9"/>
  ${food('game-die', 375, 640, 320)}${food('moon-cake', 170, 900, 150)}${food('moon-cake', 590, 900, 150)}${food('red-paper-lantern', 110, 330, 130)}${food('red-paper-lantern', 640, 330, 130)}
  ${words('中秋博饼', 375, 250, 92, '#FFE2A8')}${words(line, 375, 1120, 40, '#fff')}<rect x="132" y="1296" width="486" height="124" rx="62" fill="#FFE2A8"/>${words(button, 375, 1360, 46, '#A61D1D')}`)
}

const card = () => svg(500, 400, `<defs>${RED}</defs><rect width="500" height="400" fill="url(#red)"/>${food('game-die', 250, 170, 180)}${words('一起来博饼', 250, 326, 48, '#FFE2A8')}`)

export const GAME_PICTURES: Record<string, () => string> = {
  'xcx/game/login.png': gate('登录后掷骰子，赢月饼好礼', '登录参加'),
  'xcx/game/location.png': gate('告诉我们您在哪座城市', '开启定位'),
  'xcx/game/share.png': card,
  'bobing/anniversary/share-img.png': card,
  'qorapp/imgs/page_close.png': () => svg(64, 64, `<circle cx="32" cy="32" r="30" fill="#000" opacity=".35"/>${sign('close-line', 32, 32, 36, '#fff')}`),
}
