/*
 * Maps picture paths to functions that draw the pages and icons of partner offers. The two whole
 * pages have functions of their own, which turn a short list into rows and set them below a large
 * head. Their heights are fixed, so list and height have to change together. The small icons are
 * written inline in the map.
 */
import { food, gradient, sign, svg, words } from './draw'

/**
 * Shared by the page for e-coupons and the square icon, both of which put it into their defs.
 */
const GREEN = gradient('green', '#00A078', '#005A46')

/** A picture for a whole page. Its button is drawn where the app reacts to a tap. */
function insurance() {
  // Icon, title and text, in the order in which the rows below unpack them.
  const gains = [['hospital', '住院医疗', '合规费用按比例报销'], ['pill', '特定药品', '多种重疾用药可报'], ['house-with-garden', '全家可保', '不限年龄与职业']]
  // Rows are 146 high at a step of 170, which leaves gaps of 24. The last starts at 1400 and ends
  // at 1546 of 1640; a fourth would end at 1716, outside the picture. The icon's 1133 is the
  // middle of the first row, 1060 + 73.
  const rows = gains.map(([icon, title, text], at) => `<rect x="40" y="${1060 + at * 170}" width="670" height="146" rx="24" fill="#fff"/>${food(icon, 124, 1133 + at * 170, 90)}${words(title, 204, 1108 + at * 170, 34, '#1B1B1B', 'start')}${words(text, 204, 1160 + at * 170, 26, '#666666', 'start')}`)
  // The umbrella comes before the health worker, so the worker stands in front of it.
  return svg(750, 1640, `<defs><linearGradient id="sea" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#1B7FB8"/><stop offset="1" stop-color="#EAF5F2"/></linearGradient>${gradient('sun', '#FFB03A', '#F0742B')}</defs>
  <rect width="750" height="1640" fill="url(#sea)"/><circle cx="375" cy="520" r="250" fill="#fff" opacity=".16"/>
  ${words('惠厦保', 375, 150, 100, '#fff')}${words('厦门市民的补充医疗保障', 375, 244, 34, '#DDF0FA')}${food('umbrella', 375, 510, 340)}${food('health-worker', 375, 610, 180)}
  <rect x="100" y="832" width="550" height="116" rx="58" fill="url(#sun)"/>${words('立即了解', 375, 892, 42, '#fff')}${rows.join('')}`)
}

const STEPS = [['identification-card', '确认身份', '核对企业预留的员工手机号'], ['ticket', '领取电子券', '企业发放的电子券放进您的账户'], ['shopping-cart', '门店与线上使用', '结算时直接抵扣']]

function authorization() {
  // Circles lie at 700, 870 and 1040, and the last one ends at 1098 of 1160, so a fourth step
  // needs a taller page.
  const rows = STEPS.map(([icon, title, text], at) => `<circle cx="130" cy="${700 + at * 170}" r="58" fill="#EAF5F2"/>${food(icon, 130, 700 + at * 170, 70)}${words(title, 224, 676 + at * 170, 34, '#1B1B1B', 'start')}${words(text, 224, 728 + at * 170, 26, '#666666', 'start')}`)
  // The green head ends in a curve whose lowest point is 555, halfway to its control point at 610.
  // The first circle starts at 642 and stays clear of it.
  return svg(750, 1160, `<defs>${GREEN}</defs><rect width="750" height="1160" fill="#fff"/><path d="M0 0h750v500q-375 110 -750 0z" fill="url(#green)"/>
  ${words('企业员工电子券', 375, 120, 56, '#fff')}${words('授权后即可领取和使用', 375, 196, 30, '#C3E2DB')}${food('admission-tickets', 375, 370, 240)}${rows.join('')}`)
}

/** Pictures for insurance and e-coupons, which other companies offer in the app. */
export const PARTNER_PICTURES: Record<string, () => string> = {
  'qorapp/imgs/vov-uro-rud/image_v2.png': insurance,
  'qorapp/imgs/authorize/background.png': authorization,
  'qorapp/imgs/authorize/velora-icon.png': () => svg(112, 112, `<defs>${GREEN}</defs><rect width="112" height="112" fill="url(#green)"/>${sign('leaf-fill', 56, 56, 70, '#fff')}`),
  'xcx/imgs/auth_arrow.png': () => svg(80, 40, '<path d="M4 13h56M48 4l12 9M76 27H20M32 36l-12 -9" fill="none" stroke="#00A078" stroke-width="4" stroke-linecap="round" stroke-linejoin="round"/>'),
  'xcx/partners/ludao.png': () => svg(112, 112, `<rect width="112" height="112" fill="#1B4F8A"/>${food('ship', 56, 58, 72)}`),
}
