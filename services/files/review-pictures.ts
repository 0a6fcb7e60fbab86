import { food, hasFood, sign, svg, words } from './draw'

const GROUNDS = ['#E9D9C4', '#D8E3DC', '#E6DCE4', '#D5DFE8', '#EADFCB']

/** Picks a background colour, always the same one for the same name. */
const groundOf = (name: string) => GROUNDS[[...name].reduce((sum, letter) => sum + letter.charCodeAt(0), 0) % GROUNDS.length]

/** A review's photo: food on a plate, seen from above, as if a customer had taken it at home. */
function photo(name: string) {
  return svg(360, 360, `<rect width="360" height="360" fill="${groundOf(name)}"/><path d="M0 96h360M0 226h360" stroke="#000" stroke-width="2" opacity=".06"/>
  <circle cx="186" cy="192" r="138" fill="#000" opacity=".1"/><circle cx="180" cy="182" r="138" fill="#fff"/><circle cx="180" cy="182" r="104" fill="#F4F5F3"/>${food(name, 180, 178, 170)}`)
}

const avatar = (name: string) => svg(120, 120, `<rect width="120" height="120" fill="${groundOf(name)}"/>${food(name, 60, 64, 84)}`)

/** A frame for an avatar of 55 design pixels, which is in the lower left corner. */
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

/** A face for how satisfied the customer is with the rider. It is grey while it is not chosen. */
const mood = (name: string, colour: string) => () => svg(96, 96, sign(name, 48, 48, 96, colour))

/** The icon of a store or rider that the customer evaluates. */
const served = (name: string, ground: string) => () => svg(96, 96, `<circle cx="48" cy="48" r="48" fill="${ground}"/>${food(name, 48, 46, 60)}`)

/** A stamp across the corner of a card. */
function stamp(text: string, colour: string) {
  return () => svg(160, 160, `<g transform="rotate(-18 80 80)" opacity=".8"><g fill="none" stroke="${colour}"><circle cx="80" cy="80" r="66" stroke-width="4"/><circle cx="80" cy="80" r="57" stroke-width="2" stroke-dasharray="5 5"/></g>
    <rect x="4" y="58" width="152" height="44" fill="#fff"/>${words(text, 80, 81, 34, colour)}</g>`)
}

const ADVICE = [['camera', '拍清楚：光线充足，拍下商品全貌'], ['fork-and-knife-with-plate', '说味道：口感、咸淡、新鲜程度'], ['pot-of-food', '教做法：您的私房做法最受欢迎'], ['speech-balloon', '提建议：哪里不好，我们马上改']]

/** Tells how to write a good review. */
function guide() {
  return svg(750, 1000, `<rect width="750" height="1000" fill="#EAF5F2"/>${words('怎样写出优质评价', 375, 110, 48, '#005A46')}
    ${ADVICE.map(([icon, text], at) => `<rect x="40" y="${190 + at * 190}" width="670" height="160" rx="24" fill="#fff"/>${food(icon, 120, 270 + at * 190, 80)}${words(text, 190, 271 + at * 190, 28, '#1B1B1B', 'start')}`).join('')}`)
}

export const REVIEW_PICTURES: Record<string, () => string> = {
  'team/20221215101731_704.png': () => svg(120, 120, `<rect width="120" height="120" fill="#C3E2DB"/><circle cx="60" cy="46" r="22" fill="#fff"/><path d="M16 120q4 -44 44 -44t44 44z" fill="#fff"/>`),
  'qorapp/imgs/evaluation/high_quality.png': () => svg(170, 44, `<rect width="170" height="44" rx="22" fill="#FF6A13"/>${food('sparkles', 28, 22, 26)}${words('优质评价', 102, 23, 25, '#fff')}`),
  'qorapp/imgs/evaluation/1.png': mood('happy-fill', '#00A078'),
  'qorapp/imgs/evaluation/2.png': mood('sad-fill', '#FF6A13'),
  'qorapp/imgs/evaluation/3.png': mood('meh-fill', '#E5A823'),
  'qorapp/imgs/evaluation/1-grey.png': mood('happy-line', '#999999'),
  'qorapp/imgs/evaluation/2-grey.png': mood('sad-line', '#999999'),
  'qorapp/imgs/evaluation/3-grey.png': mood('meh-line', '#999999'),
  'qorapp/imgs/evaluation/passed_v2.png': stamp('已通过', '#00A078'),
  'qorapp/imgs/evaluation/not-passed.png': stamp('未通过', '#999999'),
  'qorapp/imgs/evaluation/try_stamp.png': stamp('测评', '#FF6A13'),
  'qorapp/imgs/evaluation/guide.png': guide,
  'qorapp/imgs/icon-store-ev.png': served('convenience-store', '#EAF5F2'),
  'qorapp/imgs/icon-rider-ev.png': served('motor-scooter', '#FFF0E7'),
}
