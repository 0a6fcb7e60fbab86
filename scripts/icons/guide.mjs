/** Draws the pictures of the first-run guide into src/static/app (run it with tsx). */
import { Buffer } from 'node:buffer'
import { mkdirSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import sharp from 'sharp'
import { food, gradient, svg, words } from '../../services/files/draw'
import { drawing } from './shapes.mjs'

/** A shape between those of short and long phones, because the app stretches the pictures to the screen. */
const WIDTH = 750
const HEIGHT = 1560
/** The middle of the drawn button, where the app takes taps. */
const BUTTON_Y = 1470

/** Draws an icon in one colour, with its middle at x, y. */
function sign(name, x, y, size, colour) {
  return `<g transform="translate(${x - size / 2} ${y - size / 2}) scale(${size / 1024})">${drawing(name, colour)}</g>`
}

/** The shop's name, which covers the opening hours in the drawing of a store. */
const storeSign = `<rect x="255" y="394" width="240" height="96" rx="14" fill="#005A46"/>${words('禾岚', 375, 443, 58, '#fff')}`

const memberCode = `<rect x="245" y="370" width="260" height="520" rx="36" fill="#1B1B1B"/><rect x="257" y="382" width="236" height="496" rx="26" fill="#fff"/>
  ${words('禾岚码', 375, 450, 40, '#005A46')}${sign('barcode-bold', 375, 600, 190, '#1B1B1B')}${sign('qr-code-bold', 375, 765, 120, '#1B1B1B')}`

const SLIDES = [
  {
    title: '新鲜到家',
    text: '附近门店的好菜，送到家门口',
    ground: '#E4F4EE',
    things: [['leafy-green', 250, 560, 210], ['house-with-garden', 400, 600, 380], ['motor-scooter', 520, 820, 270], ['tomato', 190, 800, 130], ['carrot', 310, 860, 150], ['sun', 590, 420, 120]],
  },
  {
    title: '到店自提',
    text: '选好时间，路过就取',
    ground: '#FDF3DF',
    things: [['convenience-store', 375, 560, 400], storeSign, ['shopping-bags', 510, 800, 270], ['alarm-clock', 200, 790, 190], ['bread', 345, 860, 130], ['banana', 130, 540, 130]],
  },
  {
    title: '买单出示禾岚码',
    text: '打开中间的标签，店员一扫就好',
    ground: '#E6F0FA',
    things: [memberCode, ['red-apple', 190, 810, 170], ['glass-of-milk', 560, 800, 190], ['grapes', 590, 480, 130], ['cheese-wedge', 160, 500, 130]],
  },
  {
    title: '今晚吃什么？',
    text: '现在就来挑',
    ground: '#FCEBE4',
    things: [['shallow-pan-of-food', 375, 600, 440], ['cooked-rice', 190, 810, 210], ['fish', 560, 810, 220], ['broccoli', 160, 480, 140], ['bell-pepper', 600, 460, 130], ['egg', 375, 880, 110]],
  },
]

function drawSlide({ title, text, ground, things }, index) {
  const mark = index === SLIDES.length - 1 ? 'check-bold' : 'caret-right-bold'
  return svg(WIDTH, HEIGHT, `<defs>${gradient('green', '#00A078', '#005A46')}</defs>
    <rect width="${WIDTH}" height="${HEIGHT}" fill="#fff"/>
    <path d="M0 0h750v900q-375 160 -750 0z" fill="${ground}"/>
    <g transform="translate(0 -80)"><circle cx="375" cy="650" r="310" fill="#fff" opacity=".7"/>
    ${things.map(thing => typeof thing === 'string' ? thing : food(...thing)).join('')}</g>
    ${words(title, 375, 1130, 68, '#005A46')}
    ${words(text, 375, 1222, 32, '#666666')}
    <circle cx="375" cy="${BUTTON_Y}" r="46" fill="url(#green)"/>${sign(mark, 375, BUTTON_Y, 48, '#fff')}`)
}

const folder = fileURLToPath(new URL('../../src/static/app/qorapp/imgs/guide/', import.meta.url))
mkdirSync(folder, { recursive: true })
for (const [index, slide] of SLIDES.entries())
  await sharp(Buffer.from(drawSlide(slide, index))).png({ palette: true }).toFile(`${folder}guide_0${index + 1}.png`)
