/*
 * Draws gift cards, the banners around them and the round stamps for a card's state, all as SVG
 * text listed by path. One table of faces feeds two pictures for each series: the plain card, and
 * the same card laid on a square for goods lists. The list holds functions, so a drawing is made
 * anew at each call and nothing is drawn on loading.
 */
import { food, gradient, sign, svg, words } from './draw'

const RED = ['#E5503C', '#B4201A']
const GREEN = ['#00A078', '#005A46']

/** The text, the drawing and the colours of a card. */
type Face = [name: string, thing: string, colours: string[]]

/**
 * The key becomes part of two paths: 8801 gives xcx/gift-cards/8801.png and
 * xcx/gift-cards/goods-8801.png. The second value must be an icon of the food set, or drawing the
 * card throws, and that shows only when the picture is asked for.
 */
const FACES: Record<string, Face> = {
  8801: ['心意礼卡', 'shopping-bags', GREEN],
  8811: ['生日快乐', 'birthday-cake', ['#F28AA5', '#C23B6B']],
  8821: ['中秋团圆', 'moon-cake', ['#4A62B8', '#1F2F73']],
  8822: ['早安早餐', 'bread', ['#F2A541', '#C8701E']],
  8823: ['新春大吉', 'red-envelope', RED],
  8824: ['妈妈辛苦了', 'bouquet', ['#E88B7D', '#B9473F']],
  8825: ['谢谢老师', 'red-apple', GREEN],
  8826: ['新婚快乐', 'ring', RED],
  8827: ['乔迁之喜', 'house', ['#3E9BC4', '#1C5D86']],
  8841: ['优选礼卡', 'basket', ['#7A6BD0', '#43348F']],
  8899: ['赠礼小卡', 'wrapped-gift', ['#D9A441', '#9C6B1C']],
}

/**
 * This text is also nested inside the goods picture, so its gradient id must differ from the ids
 * used there. The pale circles reach over the edge (590 + 250 = 840, the card is 690 wide) and are
 * cut off by the SVG's own frame.
 */
function face([name, thing, [from, to]]: Face) {
  return svg(690, 430, `<defs>${gradient('face', from, to)}</defs><rect width="690" height="430" fill="url(#face)"/>
  <circle cx="590" cy="400" r="250" fill="#fff" opacity=".09"/><circle cx="470" cy="470" r="190" fill="#fff" opacity=".09"/>
  ${food(thing, 530, 240, 210)}${sign('leaf-fill', 66, 70, 44, '#fff')}${words('禾岚礼卡', 100, 71, 32, '#fff', 'start')}${words(name, 44, 236, 48, '#fff', 'start')}${words('门店与线上通用', 46, 370, 26, '#fff', 'start')}`)
}

/** The card as goods lists show it: lying on a square. */
function goodsPicture(card: Face) {
  const [, , [from, to]] = card
  // The scale and shift centre the card: 690 × .87 is about 600, which leaves 45 on each side, and
  // 430 × .87 is about 374, which leaves 158 above and below. The face has square corners, so the
  // clip path rounds them. The rectangle before it has no fill and is therefore black, and at 12
  // lower it shows as a shadow.
  return svg(690, 690, `<defs>${gradient('ground', from, to)}<clipPath id="card"><rect width="690" height="430" rx="36"/></clipPath></defs>
  <rect width="690" height="690" fill="#fff"/><rect width="690" height="690" fill="url(#ground)" opacity=".16"/>
  <g transform="translate(45 158) scale(.87)"><rect y="12" width="690" height="430" rx="36" opacity=".12"/><g clip-path="url(#card)">${face(card)}</g></g>`)
}

function badge(text: string, colour: string) {
  // The turn is around the middle, 60 60, so the rings stay in place and only the text and the
  // dashes tilt.
  return () => svg(120, 120, `<g transform="rotate(18 60 60)"><circle cx="60" cy="60" r="50" fill="#fff" stroke="${colour}" stroke-width="4"/><circle cx="60" cy="60" r="42" fill="none" stroke="${colour}" stroke-width="1.5" stroke-dasharray="4 4"/>${words(text, 60, 61, 24, colour)}</g>`)
}

/**
 * The circle and the drawing grow with the height, but the text keeps its size and its distance
 * from the middle. A height of 160 puts the title at 58 and the line at 116; a much lower banner
 * would cut them.
 */
function banner(height: number, title: string, line: string, thing: string) {
  return () => svg(750, height, `<defs>${gradient('warm', '#F0694A', '#C8321E')}</defs><rect width="750" height="${height}" fill="url(#warm)"/>
  <circle cx="620" cy="${height / 2}" r="${height * 0.6}" fill="#fff" opacity=".12"/>${food(thing, 600, height / 2, height * 0.7)}${words(title, 44, height / 2 - 22, 54, '#fff', 'start')}${words(line, 46, height / 2 + 36, 26, '#FFE9DD', 'start')}`)
}

/** Pictures for the gift-card shop, and for cards given to friends. */
export const GIFT_CARD_PICTURES: Record<string, () => string> = {
  ...Object.fromEntries(Object.entries(FACES).flatMap(([series, card]) => [
    [`xcx/gift-cards/${series}.png`, () => face(card)],
    [`xcx/gift-cards/goods-${series}.png`, () => goodsPicture(card)],
  ])),
  'xcx/gift-cards/envelope.png': () => svg(690, 690, `<rect width="690" height="690" fill="#FFF1E6"/>${food('wrapped-gift', 345, 290, 280)}${words('附上祝福，送给微信好友', 345, 510, 38, '#9C4A1C')}`),
  'xcx/gift-cards/shop-header.png': banner(360, '禾岚礼卡', '把新鲜和心意一起送出', 'wrapped-gift'),
  'xcx/gift-cards/shop-footer.png': banner(160, '礼卡不兑现', '谨防诈骗，请勿向陌生人购卡', 'shield'),
  'xcx/gift-cards/block.png': banner(200, '选一张礼卡', '面值任选，随时送达', 'love-letter'),
  'xcx/gift-cards/banner.png': banner(180, '满500赠10', '赠礼小卡随单送', 'coin'),
  'qorapp/imgs/electronic-card/isout.png': badge('已过期', '#999999'),
  'qorapp/imgs/electronic-card/isback.png': badge('已退卡', '#D80C18'),
  'qorapp/imgs/electronic-card/claimed.png': badge('已领取', '#00A078'),
  'qorapp/imgs/electronic-card/getted.png': badge('已领取', '#00A078'),
  'qorapp/imgs/electronic-card/returned.png': badge('已退回', '#999999'),
  'qorapp/imgs/electronic-card/getback.png': badge('已撤回', '#999999'),
  'qorapp/imgs/electronic-card/bless_tip.png': () => svg(96, 96, food('love-letter', 48, 48, 88)),
}
