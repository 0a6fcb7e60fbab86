/*
 * Draws the pictures that take their colours from a member level. The level is looked up by its
 * index in RANKS, then the name decides what is drawn: first the two prefixes that carry a
 * benefit's id, then the order icons, then the table of whole drawings. The drawing functions get
 * the level and build their own gradient from its two colours, except for the invitation to join,
 * which is the same for all levels. An index outside RANKS or an unknown benefit id gives
 * undefined.
 */
import { BENEFITS } from '../data/benefits'
import { RANKS } from '../data/ranks'
import { food, gradient, sign, svg, words } from './draw'

/**
 * The two colours are the ends of the gradient that the drawings call tint. The second one also
 * colours the icons of benefits, rules and orders.
 */
interface Level { rank_name: string, level_color: string, level_color1: string }

/**
 * From the name in the request to the name of the sign drawn for it.
 */
const ENTRIES: Record<string, string> = {
  'wait-pay': 'wallet-4-line',
  'wait-receive': 'truck-line',
  'wait-comment': 'message-3-line',
  'after-sale': 'refund-cny-line',
  'all-orders': 'bill-line',
}

/** White with only a little of the level's colour, so that dark text on it is easy to read. */
function card({ level_color, level_color1 }: Level) {
  // The white rectangle has to come first: the tint lies over it at about a quarter of its
  // strength, and without white below, the page would shine through.
  return svg(678, 332, `<defs>${gradient('tint', level_color, level_color1)}</defs>
  <rect width="678" height="332" rx="24" fill="#fff"/><rect width="678" height="332" rx="24" fill="url(#tint)" opacity=".26"/>
  <circle cx="590" cy="210" r="120" fill="#fff" opacity=".35"/><g opacity=".2">${sign('vip-4-fill', 590, 190, 130, level_color)}</g>`)
}

function background({ level_color, level_color1 }: Level) {
  // The second rectangle veils the tint, from 55 percent at the top to opaque at the bottom. The
  // lower edge is therefore #F8F8F8 for every level.
  return svg(750, 900, `<defs>${gradient('tint', level_color, level_color1)}<linearGradient id="fade" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#F8F8F8" stop-opacity=".55"/><stop offset="1" stop-color="#F8F8F8"/></linearGradient></defs>
  <rect width="750" height="900" fill="url(#tint)"/><rect width="750" height="900" fill="url(#fade)"/>`)
}

/** A frame for an avatar in the lower left corner, drawn at twice the size for an avatar of 55 design pixels. */
const badge = ({ level_color }: Level) => svg(118, 126, `<circle cx="55" cy="71" r="52" fill="none" stroke="${level_color}" stroke-width="6"/>${food('crown', 90, 26, 50)}`)

/**
 * The icon is white on a disc in the level's colours, and both texts start at x 106, clear of the
 * disc, which ends at 90.
 */
function entry({ level_color, level_color1 }: Level, icon: string, title: string, line: string) {
  return svg(327, 120, `<defs>${gradient('tint', level_color, level_color1)}</defs><circle cx="56" cy="60" r="34" fill="url(#tint)"/>${sign(icon, 56, 60, 40, '#fff')}
    ${words(title, 106, 44, 28, '#1B1B1B', 'start')}${words(line, 106, 82, 20, '#999999', 'start')}`)
}

function join() {
  return svg(702, 310, `<defs>${gradient('green', '#00A078', '#005A46')}</defs><rect width="702" height="310" rx="24" fill="url(#green)"/>${food('shopping-bags', 600, 100, 130)}
  ${words('加入禾岚会员', 36, 60, 42, '#fff', 'start')}${words('答几个问题，当天就享权益', 36, 116, 26, '#C3E2DB', 'start')}<rect x="36" y="140" width="150" height="44" rx="22" fill="#fff"/>${words('立即加入', 111, 163, 24, '#005A46')}`)
}

function benefit(id: string, { level_color, level_color1 }: Level) {
  // Ids are compared as strings, just as they were cut from the name.
  const found = BENEFITS.find(({ rule_id }) => rule_id === id)
  // Passes undefined on when no benefit has this id, so the caller can tell that there is no
  // picture.
  return found && svg(118, 118, `<defs>${gradient('tint', level_color, level_color1)}</defs><circle cx="59" cy="42" r="36" fill="#fff"/><circle cx="59" cy="42" r="36" fill="url(#tint)" opacity=".18"/>${sign(found.icon, 59, 42, 42, level_color1)}${words(found.name, 59, 100, 22, '#666666')}`)
}

/** Tells what a benefit brings. The lower right stays free for a button. */
function rule(id: string, { level_color, level_color1 }: Level) {
  // Looks up the same list as benefit does, so one entry in BENEFITS feeds both the small icon and
  // this wide card.
  const found = BENEFITS.find(({ rule_id }) => rule_id === id)
  return found && svg(670, 220, `<defs>${gradient('tint', level_color, level_color1)}</defs><rect width="670" height="220" rx="16" fill="#fff"/><rect width="670" height="220" rx="16" fill="url(#tint)" opacity=".14"/>
  <circle cx="86" cy="110" r="54" fill="#fff"/>${sign(found.icon, 86, 110, 64, level_color1)}${words(found.name, 168, 70, 32, '#1B1B1B', 'start')}${words(found.line, 168, 116, 24, '#666666', 'start')}`)
}

/** The pictures that come with a level of the member programme. */
export function levelPicture(id: string, name: string) {
  // The id is a position counted from zero, so "2" means the third rank. Text that is no number
  // becomes NaN, which finds nothing.
  const level = RANKS[Number(id)]
  if (!level)
    return
  // The hyphen belongs to the prefix: "benefits" doesn't start with it and goes on to the drawings
  // below, while "benefit-7" asks for the benefit with id "7".
  if (name.startsWith('benefit-'))
    return benefit(name.slice('benefit-'.length), level)
  if (name.startsWith('rule-'))
    return rule(name.slice('rule-'.length), level)
  // Looks at own keys, so a name such as "constructor", which objects inherit, isn't taken for an
  // icon.
  if (Object.hasOwn(ENTRIES, name))
    return svg(64, 64, sign(ENTRIES[name], 32, 32, 56, level.level_color1))
  // Functions, not finished pictures, so that one request draws one picture. They close over the
  // level found above.
  const drawings: Record<string, () => string> = {
    card: () => card(level),
    background: () => background(level),
    badge: () => badge(level),
    join,
    benefits: () => entry(level, 'vip-2-fill', '权益中心', '看看您的权益'),
    points: () => entry(level, 'coin-2-fill', '积分商城', '用积分换好物'),
  }
  return drawings[name]?.()
}
