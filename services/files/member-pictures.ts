/*
 * Maps picture paths to functions that draw cards, banners and icons for members. The functions
 * for the level table and the city banners stand above the map, and the other drawings are written
 * inline. The striped bars are a fragment that the picture for guests sets behind its text; their
 * widths run from 3 to 8 at a step of 12, so a gap always remains between two of them.
 */
import { food, gradient, sign, svg, words } from './draw'

/**
 * Takes no arguments, so the map holds this function itself, whereas cardBanner is called in the
 * map to get a function.
 */
function svipLevels() {
  // The index sets the height and the level sets the threshold, which starts at zero: level 3 has
  // index 2, so its row lies at 250 + 180 = 430 and names 2000.
  const rows = [1, 2, 3, 4, 5].map((level, at) => `${words(`SVIP${level}`, 120, 250 + at * 90, 34, '#A87414')}${words(`累计消费值满${(level - 1) * 1000}`, 400, 250 + at * 90, 28, '#666666')}`)
  // The height is fixed and doesn't follow the rows. Five of them end at 610 of 812; with more
  // levels, the height of both the picture and its rectangle would need a new look.
  return svg(662, 812, `<rect width="662" height="812" rx="40" fill="#FFF9EC"/>${sign('vip-4-fill', 331, 90, 90, '#E5A823')}${words('会员等级说明', 331, 174, 38, '#1B1B1B')}${rows.join('')}`)
}

/** Bars that look like a barcode, but can't be scanned. */
const bars = () => Array.from({ length: 48 }, (_, at) => `<rect x="${12 + at * 12}" width="${3 + at * 7 % 6}" height="180" fill="#999999"/>`).join('')

/**
 * Binds the city when the map is built and leaves the drawing for later, so banners for several
 * cities differ in one word.
 */
function cardBanner(city: string) {
  // The gradient is defined within the drawing because an id such as green is resolved inside the
  // same document. The city goes into the text as it is, so it has to be free of markup
  // characters.
  return () => svg(702, 234, `<defs>${gradient('green', '#00A078', '#005A46')}</defs><rect width="702" height="234" rx="16" fill="url(#green)"/>${food('wrapped-gift', 580, 117, 150)}
  ${words('禾岚卡 送礼自用都合适', 36, 96, 36, '#fff', 'start')}${words(`${city}门店与线上通用`, 36, 150, 26, '#C3E2DB', 'start')}`)
}

/** Pictures for the member levels, and for the members' own pages. */
export const MEMBER_PICTURES: Record<string, () => string> = {
  'xcx/imgs/icon-vip.png': () => svg(106, 34, `<defs>${gradient('black', '#4A4A4A', '#1B1B1B')}</defs><rect width="106" height="34" rx="17" fill="url(#black)"/>${sign('vip-2-fill', 19, 17, 24, '#F2CF8B')}`),
  'qorapp/imgs/member-benefits/unlogin_card.png': () => svg(678, 332, `<rect width="678" height="332" rx="24" fill="#F1F4F3"/>${sign('vip-4-fill', 590, 190, 130, '#D5DEDB')}`),
  'qorapp/imgs/member-benefits/unlogin-card-v2.png': () => svg(702, 244, `${sign('vip-4-fill', 590, 122, 150, '#fff')}${words('登录后享会员权益', 36, 96, 38, '#fff', 'start')}${words('积分、优惠券与专属福利等您来拿', 36, 152, 24, '#fff', 'start')}`),
  'qorapp/imgs/member-benefits/member_card_footer.png': () => svg(750, 40, '<defs><linearGradient id="fade" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#fff" stop-opacity=".7"/><stop offset="1" stop-color="#fff" stop-opacity="0"/></linearGradient></defs><path d="M0 40q375 -60 750 0z" fill="url(#fade)"/>'),
  'goods_category/20221117143319_506.png': svipLevels,
  'xcx/member/my_receipt.png': () => svg(128, 128, `<defs>${gradient('green', '#00A078', '#005A46')}</defs><circle cx="64" cy="64" r="60" fill="url(#green)"/>${sign('bill-line', 64, 50, 50, '#fff')}${words('小票', 64, 94, 24, '#fff')}`),
  'xcx/user_center/i_score.png': () => svg(48, 48, food('coin', 24, 24, 46)),
  'qorapp/imgs/user-center/background_v3.png': () => svg(750, 900, '<defs><linearGradient id="sky" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#C3E2DB"/><stop offset="1" stop-color="#F8F8F8"/></linearGradient></defs><rect width="750" height="900" fill="url(#sky)"/>'),
  'qorapp/imgs/member-pay/no-login-barcode.png': () => svg(600, 180, `<g opacity=".25">${bars()}</g>${words('登录后出示禾岚码', 300, 90, 34, '#666666')}`),
  'qorapp/imgs/member-pay/location_auth.png': () => svg(702, 275, `<rect width="702" height="275" rx="24" fill="#EAF5F2"/>${sign('location-fill', 580, 130, 130, '#82BFB0')}${words('开启定位，看看附近的活动', 40, 110, 36, '#005A46', 'start')}${words('去开启', 40, 170, 28, '#00A078', 'start')}`),
  'qorapp/imgs/velora-card/banner-xm.png': cardBanner('厦门'),
  'qorapp/imgs/velora-card/banner-sz.png': cardBanner('深圳'),
  'qorapp/imgs/velora-card/banner-dl.png': cardBanner('大连'),
}
