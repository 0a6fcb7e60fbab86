/*
 * Draws the pictures of topics and the adverts that lead to them, as SVG text. topicPicture
 * chooses a drawing by the picture's name and topicAdvert by whether the poster has a description,
 * while the table at the end holds pictures with fixed content. The broad ones among them go
 * through wide, which lays icons and text over the gradient from ground.
 */
import type { Poster } from '../data/home'
import type { Topic } from '../data/topics'
import { food, gradient, sign, svg, words } from './draw'

/**
 * A poster without the parts that only serve to find it, so that the head of a topic and the fixed
 * pictures below can be drawn in the same way as an advert.
 */
type Look = Omit<Poster, 'id' | 'path'>

function ground(width: number, height: number, [light, dark]: Poster['colours'], body: string, radius = 0) {
  return svg(width, height, `<defs>${gradient('ground', light, dark)}</defs><rect width="${width}" height="${height}" rx="${radius}" fill="url(#ground)"/>${body}`)
}

function wide({ name, desc, colours, icons: [first, second, third] }: Look, width: number, height: number, size: number, radius = 0) {
  // Positions derive from the height and the size of the name, so one layout fits several formats.
  // For a height of 360 and size 64 the middle is 180, the name stands at 148 and the description
  // at 221.6 with size 26.88.
  const middle = height / 2
  return ground(width, height, colours, `<circle cx="${width - 170}" cy="${middle}" r="${height * 0.52}" fill="#fff" opacity=".16"/>
    ${food(second, width - 280, middle + height * 0.2, height * 0.3)}${food(third, width - 66, middle - height * 0.22, height * 0.28)}${food(first, width - 170, middle, height * 0.58)}
    ${words(name, 40, middle - size * 0.5, size, '#fff', 'start')}${words(desc, 42, middle + size * 0.65, size * 0.42, '#fff', 'start')}`, radius)
}

/** A ticket with its stub at the right. */
function coupon({ coupon: [amount, from] = [0, 0] }: Topic, isTaken: boolean) {
  const colour = isTaken ? '#B8B8B8' : '#FF5A1F'
  // The outline has notches of radius 14 at the top and bottom around x 514, where the dashed line
  // parts the stub. Taking the coupon changes the colour and the words on the button, but not the
  // layout.
  return svg(702, 180, `<path d="M24 0H500a14 14 0 0 0 28 0H678a24 24 0 0 1 24 24V156a24 24 0 0 1 -24 24H528a14 14 0 0 0 -28 0H24a24 24 0 0 1 -24 -24V24a24 24 0 0 1 24 -24z" fill="#FFF6EE"/>
    <path d="M514 26V154" stroke="${colour}" stroke-width="3" stroke-dasharray="8 8" opacity=".5"/>
    ${words(`¥${amount}`, 40, 90, 84, colour, 'start')}${words('专题专享券', 210, 68, 34, '#1B1B1B', 'start')}${words(`满${from}元可用`, 210, 118, 26, '#666666', 'start')}
    <rect x="540" y="62" width="136" height="56" rx="28" fill="${colour}"/>${words(isTaken ? '去查看' : '立即领', 608, 91, 28, '#fff')}`)
}

const foot = ({ colour }: Topic) => svg(750, 160, `<rect width="750" height="160" fill="${colour}"/>${words('好好吃饭，从好食材开始', 375, 64, 30, '#fff')}${words('禾岚食品，新鲜到家', 375, 110, 22, '#fff')}`)

/** A picture of a topic by its name. */
export function topicPicture(topic: Topic, name: string) {
  const { head, parts } = topic
  switch (name) {
    case 'top': return wide(head, 750, 360, 64)
    case 'share': return wide(head, 500, 400, 44)
    case 'coupon': return coupon(topic, false)
    case 'coupon-taken': return coupon(topic, true)
    case 'bottom': return foot(topic)
  }
  // Parts count from 0, so "part-2" is the third one. An unknown name becomes NaN and a number
  // past the end finds nothing; in both cases the result is undefined instead of a picture.
  const part = parts[Number(name.replace('part-', ''))]
  return part && svg(702, 90, `<rect width="702" height="90" rx="24" fill="#fff" opacity=".22"/>${words(part.name, 351, 46, 40, '#fff')}${food(head.icons[0], 190, 45, 56)}${food(head.icons[0], 512, 45, 56)}`)
}

export function topicAdvert(poster: Poster) {
  // A description needs the broad format of 702 by 200. Without one, the advert is a tile of 180
  // by 200 with the first icon above the name.
  if (poster.desc)
    return wide(poster, 702, 200, 42, 24)
  return ground(180, 200, poster.colours, `${food(poster.icons[0], 90, 80, 104)}${words(poster.name, 90, 164, 30, '#1B1B1B')}`, 20)
}

/** A badge in the corner of a step that is locked or already used. */
const badge = (name: string, text: string) => () => svg(120, 120, `<circle cx="60" cy="60" r="54" fill="none" stroke="#fff" stroke-width="4"/>${sign(name, 60, 46, 48, '#fff')}${words(text, 60, 88, 20, '#fff')}`)

const opening = (desc: string, icons: string[]) => () => wide({ name: '海沧店 即将开业', desc, colours: ['#FF9A6B', '#E2412C'], icons }, 750, 420, 58)

/** Pictures that belong to no single topic. */
export const TOPIC_PICTURES: Record<string, () => string> = {
  'xcx/topic/first_sale_banner1.png': () => wide({ name: '首购专享', desc: '第一单 就要好价钱', colours: ['#FFA45C', '#FF751F'], icons: ['shopping-cart', 'strawberry', 'glass-of-milk'] }, 750, 360, 64),
  'xcx/topic/locked_whi.png': badge('lock-fill', '未解锁'),
  'xcx/topic/used_whi.png': badge('check-circle-fill', '已使用'),
  'xcx/taste-fresh/banner.png': () => wide({ name: '特价尝鲜', desc: '新朋友专享 一单更比一单鲜', colours: ['#FFB36B', '#FF6A2B'], icons: ['shopping-bags', 'blueberries', 'custard'] }, 750, 400, 66),
  'xcx/topic/opening-1.png': opening('开业三天 全场满减', ['convenience-store', 'confetti-ball', 'balloon']),
  'xcx/topic/opening-2.png': opening('进店有礼 送完为止', ['wrapped-gift', 'party-popper', 'balloon']),
}
