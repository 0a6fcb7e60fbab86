import { sign, svg } from './draw'

export const COOKBOOK_PICTURES: Record<string, () => string> = {
  'qorapp/imgs/cookbook/video_has.png': () => svg(64, 64, `<circle cx="32" cy="32" r="30" fill="#000" opacity=".45"/><circle cx="32" cy="32" r="29" fill="none" stroke="#fff" stroke-width="2"/>${sign('play-fill', 34, 32, 34, '#fff')}`),
  'qorapp/imgs/cookbook/category_mask.png': () => svg(336, 120, '<defs><linearGradient id="shade" x1="0" y1="0" x2="0" y2="1"><stop stop-opacity="0"/><stop offset="1" stop-opacity=".6"/></linearGradient></defs><rect width="336" height="120" fill="url(#shade)"/>'),
}
