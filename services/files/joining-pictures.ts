import { food, gradient, svg } from './draw'

const GREEN = gradient('green', '#00A078', '#005A46')
const SKY = gradient('sky', '#C3E2DB', '#F3F7F6')

type Thing = [name: string, x: number, y: number, size: number]
const scatter = (things: Thing[]) => things.map(thing => food(...thing)).join('')

/** Light from behind. */
function rays() {
  const beams = Array.from({ length: 12 }, (_, at) => `<path d="M375 375L325 0h100z" transform="rotate(${at * 30} 375 375)" fill="url(#ray)"/>`)
  return svg(750, 750, `<defs><radialGradient id="ray" gradientUnits="userSpaceOnUse" cx="375" cy="375" r="375"><stop stop-color="#FFE08A" stop-opacity=".9"/><stop offset="1" stop-color="#FFE08A" stop-opacity="0"/></radialGradient></defs>${beams.join('')}`)
}

/** Joining the member programme, and a new level. */
export const JOINING_PICTURES: Record<string, () => string> = {
  'qorapp/imgs/member-benefits/background-upgrade-ray.png': rays,
  'xcx/member/upgrade-card.png': () => svg(590, 800, `<defs>${SKY}</defs><rect width="590" height="800" fill="url(#sky)"/><circle cx="295" cy="120" r="340" fill="#fff" opacity=".5"/>
  ${scatter([['party-popper', 66, 80, 84], ['balloon', 530, 90, 84]])}`),
  'xcx/member/role.png': () => svg(510, 332, `<defs>${GREEN}</defs><circle cx="255" cy="166" r="160" fill="url(#green)" opacity=".16"/>${scatter([['crown', 255, 60, 110], ['seedling', 255, 200, 200]])}`),
}
