import { gradient, sign, svg } from './draw'

/** The members' levels and their own pages. */
export const MEMBER_PICTURES: Record<string, () => string> = {
  'xcx/imgs/icon-vip.png': () => svg(106, 34, `<defs>${gradient('black', '#4A4A4A', '#1B1B1B')}</defs><rect width="106" height="34" rx="17" fill="url(#black)"/>${sign('vip-2-fill', 19, 17, 24, '#F2CF8B')}`),
}
