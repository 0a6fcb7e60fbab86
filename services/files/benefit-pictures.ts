import { food, gradient, svg, words } from './draw'

const RED = gradient('red', '#FF7A45', '#D80C18')

/** The top of the panel that lists the coupons. */
function couponTop(title: string, thing: string) {
  return () => svg(622, 300, `<defs>${gradient('orange', '#FF9A4E', '#FF6A13')}</defs><path d="M0 300V132q0 -32 32 -32h558q32 0 32 32v168z" fill="url(#orange)"/>
  ${food(thing, 311, 96, 180)}${words(title, 311, 244, 44, '#fff')}`)
}

/** Pictures for the benefit centre, and for the red packets and coupons that members get there. */
export const BENEFIT_PICTURES: Record<string, () => string> = {
  'qorapp/imgs/member-benefits/background.png': () => svg(750, 900, '<defs><linearGradient id="fade" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#C3E2DB"/><stop offset="1" stop-color="#F8F8F8"/></linearGradient></defs><rect width="750" height="900" fill="url(#fade)"/>'),
  'qorapp/imgs/member-benefits/benefits-details-title.png': () => svg(702, 72, `<path d="M180 36h60m222 0h60" stroke="#BBBBBB" stroke-width="2"/>${words('权益详情', 351, 36, 36, '#1B1B1B')}`),
  'qorapp/imgs/member-benefits/red-packet-background-v2.png': () => svg(560, 760, `<defs>${RED}</defs><rect width="560" height="760" rx="40" fill="url(#red)"/><path d="M0 430q280 170 560 0v290q0 40 -40 40H40q-40 0 -40 -40z" fill="#C00A15"/>`),
  'qorapp/imgs/member-benefits/open-red-packet-v2.png': () => svg(180, 180, `<circle cx="90" cy="90" r="86" fill="#FFD36E"/><circle cx="90" cy="90" r="74" fill="none" stroke="#F0B03A" stroke-width="4"/>${words('開', 90, 92, 84, '#A8470C')}`),
  'qorapp/imgs/member-benefits/delivery-coupon-v3.png': couponTop('领到运费券啦', 'delivery-truck'),
  'qorapp/imgs/member-benefits/random-coupon-v3.png': couponTop('恭喜您抽中', 'party-popper'),
  'qorapp/imgs/member-benefits/birthday-coupon-v2.png': couponTop('生日快乐', 'birthday-cake'),
}
