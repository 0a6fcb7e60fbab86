/*
 * Draws the pictures for scenes of eating as SVG text and keeps them in a table from path to
 * function. The table's keys are built from the scene data when the module loads, but a picture is
 * drawn only when its function is called. Topics without icons get no entry. The banners of the
 * scenes share one drawing, so only their paths differ.
 */
import { SCENES_OF_EATING } from '../data/home'
import { SCENE_TOPICS } from '../data/scene-guide'
import { food, gradient, svg, words } from './draw'

const GROUND = gradient('ground', '#FCEBD5', '#F3B76B')

function topic(icons: string[], width: number, height: number) {
  const [first, second, third] = icons
  // The centre icon is drawn last and largest, so it lies over its neighbours if they touch. At
  // 702 by 420 it stands at 351, 168 with size 252, and the side icons have size 168.
  return svg(width, height, `<defs>${GROUND}</defs><rect width="${width}" height="${height}" fill="url(#ground)"/>
    <circle cx="${width / 2}" cy="${height * 0.42}" r="${height * 0.4}" fill="#fff" opacity=".25"/>
    ${food(second, width * 0.2, height * 0.45, height * 0.4)}${food(third, width * 0.8, height * 0.42, height * 0.4)}${food(first, width / 2, height * 0.4, height * 0.6)}`)
}

function banner() {
  return svg(702, 120, `<defs>${gradient('green', '#2E8C74', '#0B5E4A')}</defs><rect width="702" height="120" fill="url(#green)"/>
  ${food('magnifying-glass-tilted-left', 610, 60, 84)}${words('食材安心看', 32, 52, 38, '#fff', 'start')}${words('每日检测结果 全部公开', 32, 92, 22, '#fff', 'start')}`)
}

/** A line beside a heading. It becomes paler away from the words. */
function line(from: string, to: string) {
  return () => svg(80, 12, `<defs>${gradient('line', from, to)}</defs><rect y="5" width="80" height="2" fill="url(#line)"/>`)
}

export const SCENE_PICTURES: Record<string, () => string> = {
  ...Object.fromEntries(SCENE_TOPICS.filter(({ icons }) => icons.length).map(({ id, icons, isExtra }) =>
    [`xcx/scence/${id}.png`, () => isExtra ? topic(icons, 654, 186) : topic(icons, 702, 420)])),
  ...Object.fromEntries(SCENES_OF_EATING.map(([id]) => [`xcx/scence/banner-${id}.png`, banner])),
  'qorapp/imgs/scence/recommend-left.png': line('#CFE5DD', '#00A078'),
  'qorapp/imgs/scence/recommend-right.png': line('#00A078', '#CFE5DD'),
}
