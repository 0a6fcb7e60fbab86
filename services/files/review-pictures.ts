import { food, hasFood, svg, words } from './draw'

const GROUNDS = ['#E9D9C4', '#D8E3DC', '#E6DCE4', '#D5DFE8', '#EADFCB']

/** The same colour for the same name each time. */
const groundOf = (name: string) => GROUNDS[[...name].reduce((sum, letter) => sum + letter.charCodeAt(0), 0) % GROUNDS.length]

/** As from a neighbour's kitchen: on a plate, seen from above. */
function photo(name: string) {
  return svg(360, 360, `<rect width="360" height="360" fill="${groundOf(name)}"/><path d="M0 96h360M0 226h360" stroke="#000" stroke-width="2" opacity=".06"/>
  <circle cx="186" cy="192" r="138" fill="#000" opacity=".1"/><circle cx="180" cy="182" r="138" fill="#fff"/><circle cx="180" cy="182" r="104" fill="#F4F5F3"/>${food(name, 180, 178, 170)}`)
}

const avatar = (name: string) => svg(120, 120, `<rect width="120" height="120" fill="${groundOf(name)}"/>${food(name, 60, 64, 84)}`)

/** Around an avatar of 55 in the lower left corner. */
const badge = () => svg(59, 63, `<circle cx="27.5" cy="35.5" r="26" fill="none" stroke="#E5A823" stroke-width="3"/>${food('crown', 45, 13, 25)}`)

/** A reviewer's rank, beside the name. */
const rank = () => svg(132, 32, `<rect width="132" height="32" rx="16" fill="#FFF3D6"/>${food('crown', 20, 15, 24)}${words('金穗会员', 80, 17, 20, '#A87414')}`)

const DRAWINGS: Record<string, (name: string) => string> = { photo, avatar }

/** The pictures that come with reviews, by "<kind>/<name>". */
export function reviewPicture(kind: string, name: string) {
  if (kind === 'badge')
    return badge()
  if (kind === 'rank')
    return rank()
  return hasFood(name) ? DRAWINGS[kind]?.(name) : undefined
}

export const REVIEW_PICTURES: Record<string, () => string> = {
  'team/20221215101731_704.png': () => svg(120, 120, `<rect width="120" height="120" fill="#C3E2DB"/><circle cx="60" cy="46" r="22" fill="#fff"/><path d="M16 120q4 -44 44 -44t44 44z" fill="#fff"/>`),
  'qorapp/imgs/evaluation/high_quality.png': () => svg(170, 44, `<rect width="170" height="44" rx="22" fill="#FF6A13"/>${food('sparkles', 28, 22, 26)}${words('优质评价', 102, 23, 25, '#fff')}`),
}
