import { gradient, sign, svg, words } from './draw'

/** The members' levels and their own pages. */
export const MEMBER_PICTURES: Record<string, () => string> = {
  'xcx/imgs/icon-vip.png': () => svg(106, 34, `<defs>${gradient('black', '#4A4A4A', '#1B1B1B')}</defs><rect width="106" height="34" rx="17" fill="url(#black)"/>${sign('vip-2-fill', 19, 17, 24, '#F2CF8B')}`),
  'qorapp/imgs/member-benefits/unlogin_card.png': () => svg(678, 332, `<rect width="678" height="332" rx="24" fill="#F1F4F3"/>${sign('vip-4-fill', 590, 190, 130, '#D5DEDB')}`),
  'qorapp/imgs/member-benefits/unlogin-card-v2.png': () => svg(702, 244, `${sign('vip-4-fill', 590, 122, 150, '#fff')}${words('登录后享会员权益', 36, 96, 38, '#fff', 'start')}${words('积分、优惠券与专属福利等您来拿', 36, 152, 24, '#fff', 'start')}`),
  'qorapp/imgs/member-benefits/member_card_footer.png': () => svg(750, 40, '<path d="M0 40q375 -60 750 0z" fill="#fff" opacity=".6"/>'),
}
