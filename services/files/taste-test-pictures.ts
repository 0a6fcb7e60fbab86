/*
 * Draws the banner, the three steps and small ornaments for the taste-test pages as SVG text,
 * keyed by path. The pictures are independent of each other; only the steps come from a list.
 */
import { food, gradient, sign, svg, words } from './draw'

/**
 * The picture of the rules is made for exactly three steps: its width of 654 is 3 * 218, and the
 * centres are at 109, 327 and 545. The two dashes between them are fixed in the path, so another
 * step needs a wider picture and another dash.
 */
const STEPS: [text: string, thing: string][] = [['下单测评商品', 'shopping-bags'], ['收货后写测评', 'memo'], ['返还试吃金', 'coin']]

/** Pictures for the pages on which customers buy goods to test them. */
export const TASTE_TEST_PICTURES: Record<string, () => string> = {
  // The upper part is empty, because the page's bar covers it.
  'qorapp/imgs/taste-test/banner_v2.png': () => svg(750, 460, `<defs>${gradient('mint', '#E4F4F1', '#A9D8CC')}</defs><rect width="750" height="460" fill="url(#mint)"/><circle cx="610" cy="320" r="190" fill="#fff" opacity=".35"/>
    ${food('dumpling', 600, 330, 190)}${food('fried-shrimp', 470, 390, 90)}${food('shortcake', 694, 226, 84)}${words('先尝后评', 48, 270, 72, '#005A46', 'start')}${words('写下真实的看法，返还试吃金', 50, 344, 28, '#3B7A6B', 'start')}`),
  'qorapp/imgs/taste-test/rules.png': () => svg(654, 220, `${STEPS.map(([text, thing], at) =>
    `<circle cx="${109 + at * 218}" cy="84" r="60" fill="#EAF5F2"/>${food(thing, 109 + at * 218, 84, 76)}${words(text, 109 + at * 218, 186, 26, '#666666')}`).join('')}<path d="M196 84h44m174 0h44" stroke="#82BFB0" stroke-width="4" stroke-dasharray="8 8"/>`),
  'qorapp/imgs/taste-test/recommend_bg.png': () => svg(750, 88, `${sign('leaf-fill', 252, 46, 30, '#82BFB0')}${words('更多测评好物', 375, 46, 34, '#1B1B1B')}<g transform="matrix(-1 0 0 1 976 0)">${sign('leaf-fill', 478, 46, 30, '#82BFB0')}</g>`),
  'qorapp/imgs/taste-test/bottom_green.png': () => svg(24, 24, '<path d="M4 8h16l-8 9z" fill="#005A46"/>'),
}
