/** Draws the icon font and its two stylesheets into src/static/iconfont. */
import { Buffer } from 'node:buffer'
import { writeFileSync } from 'node:fs'
import svg2ttf from 'svg2ttf'
import ttf2woff from 'ttf2woff'
import { compress } from 'wawoff2'
import { FIRST_CHARACTER, ICONS } from './names.mjs'
import { drawing, shapesOf, svg, twoTone } from './shapes.mjs'

const GREEN = '#00AD76'
const GREY = '#BBBBBB'
const EM = 1024
const ASCENT = 896

const glyphs = Object.entries(ICONS)
  .map(([name, icon], index) => ({ name, icon, code: (FIRST_CHARACTER + index).toString(16) }))
  .filter(({ icon }) => icon)

const folder = new URL('../../src/static/iconfont/', import.meta.url)
const write = (name, content) => writeFileSync(new URL(name, folder), content)

/** Returns an icon's path for the font. In a font, heights count upwards from the base line. */
function outline(icon) {
  const [{ path }] = shapesOf(icon)
  return path.scale(1, -1).translate(0, ASCENT).round(0).toString()
}

const fontSource = `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="qor-icon" horiz-adv-x="${EM}">
<font-face font-family="qor-icon" units-per-em="${EM}" ascent="${ASCENT}" descent="${ASCENT - EM}"/><missing-glyph/>
${glyphs.map(({ name, icon, code }) => `<glyph glyph-name="${name}" unicode="&#x${code};" d="${outline(icon)}"/>`).join('\n')}
</font></defs></svg>`

const ttf = Buffer.from(svg2ttf(fontSource, { ts: 0 }).buffer)
const woff2 = Buffer.from(await compress(ttf))
write('iconfont.ttf', ttf)
write('iconfont.woff', Buffer.from(ttf2woff(ttf).buffer))
write('iconfont.woff2', woff2)

function picture(content, size) {
  return `url("data:image/svg+xml,${svg(content, size)
    .replace(/"/g, '\'')
    .replace(/[<>#]/g, encodeURIComponent)}")`
}

write('qor-icon.css', `/* Made by scripts/icons/font.mjs */
@font-face {
  font-family: "qor-icon";
  /* #ifdef MP-WEIXIN */
  src: url("data:font/woff2;base64,${woff2.toString('base64')}") format("woff2");
  /* #endif */
  /* #ifndef MP-WEIXIN */
  src: url("/static/iconfont/iconfont.woff2") format("woff2"), url("/static/iconfont/iconfont.woff") format("woff"), url("/static/iconfont/iconfont.ttf") format("truetype");
  /* #endif */
}

.qor-icon {
  font-family: "qor-icon" !important;
  font-size: 32rpx;
  font-style: normal;
  line-height: inherit;
  vertical-align: middle;
  -webkit-font-smoothing: antialiased;
  -moz-osx-font-smoothing: grayscale;
}

${glyphs.map(({ name, code }) => `.icon-${name}::before { content: "\\${code}"; }`).join('\n')}

.icon-price-down {
  display: inline-block;
  width: 1em;
  height: 1em;
  background-color: currentColor;
  -webkit-mask: ${picture(drawing('trend-down-bold', '#000'))} no-repeat center / contain;
  mask: ${picture(drawing('trend-down-bold', '#000'))} no-repeat center / contain;
}
`)

/** The pictures of a check box that is not ticked, which are grey instead of green. */
const PICTURES = { unselect: drawing('circle', GREY), unable_select: drawing('circle-duotone', GREY) }

const pictures = [...glyphs, { name: 'collected', icon: 'heart-fill' }]

write('qor-m-icon.css', `/* Made by scripts/icons/font.mjs */
.qor-m-icon {
  display: inline-block;
  width: 16px;
  height: 16px;
  background: no-repeat center / 100% 100%;
}

${pictures.map(({ name, icon }) => `.qor-m-icon-${name} { background-image: ${picture(PICTURES[name] ?? drawing(twoTone(icon), GREEN))}; }`).join('\n')}
`)
