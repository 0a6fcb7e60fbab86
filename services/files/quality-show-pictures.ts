/*
 * Maps picture paths to functions that draw the food safety pages: a banner, the cover of a film,
 * a story in stages and a closing card. The story is built from a list, while the others are
 * written out in full.
 */
import { food, gradient, sign, svg, words } from './draw'

/**
 * Three of the drawings include this definition and fill their ground with it.
 */
const GREEN = gradient('green', '#00A078', '#005A46')

/**
 * Cards are 260 high at a step of 285. The fourth starts at 30 + 855 = 885 and ends at 1145 of
 * 1180, so a fifth stage needs a taller picture as well as an entry here.
 */
const STAGES: [icon: string, title: string, text: string][] = [
  ['tractor', '从地头开始', '每一块合作的田，都有我们的农技员'],
  ['microscope', '进仓先检测', '农残、兽药、重金属，不过关不入库'],
  ['delivery-truck', '一路冷链', '每五分钟记一次温度，异常整车退回'],
  ['shopping-bags', '到店再看一眼', '拣货员只装自己愿意带回家的那一份'],
]

/** The pictures of the chain's work for safe food. */
export const QUALITY_SHOW_PICTURES: Record<string, () => string> = {
  'xcx/quality-show/banner.png': () => svg(750, 560, `<defs>${GREEN}</defs><rect width="750" height="560" fill="url(#green)"/><circle cx="560" cy="350" r="230" fill="#fff" opacity=".1"/>
    ${food('leafy-green', 470, 430, 130)}${food('tomato', 660, 420, 120)}${food('microscope', 565, 300, 210)}
    ${words('安心，看得见', 50, 230, 60, '#fff', 'start')}${words('每天上百次快检，只为一顿好饭', 50, 310, 26, '#C3E2DB', 'start')}`),
  'xcx/quality-show/film.png': () => svg(702, 395, `<defs>${GREEN}</defs><rect width="702" height="395" fill="url(#green)"/>${sign('play-circle-line', 351, 198, 120, '#fff')}`),
  'xcx/quality-show/story.png': () => svg(702, 1180, `<rect width="702" height="1180" fill="#EAF5F2"/>${STAGES.map(([icon, title, text], at) => {
    const y = 30 + at * 285
    return `<rect x="24" y="${y}" width="654" height="260" rx="24" fill="#fff"/>${food(icon, 140, y + 130, 150)}${words(title, 250, y + 100, 38, '#005A46', 'start')}${words(text, 250, y + 160, 23, '#666666', 'start')}`
  }).join('')}`),
  'xcx/quality-show/end.png': () => svg(702, 260, `<defs>${GREEN}</defs><rect width="702" height="260" fill="url(#green)"/>${sign('safety-certificate-fill', 120, 130, 120, '#fff')}
    ${words('发现问题？', 220, 100, 40, '#fff', 'start')}${words('把照片发给客服，我们24小时内答复', 220, 160, 25, '#C3E2DB', 'start')}`),
}
