/*
 * Draws the app's general pictures as SVG text and offers them in one table, keyed by path. Small
 * builders above the table return functions for shapes that recur, such as icons, discs, stamps
 * and ribbons, while one-off pictures are written straight into the table. Nothing is drawn when
 * the module loads: a lookup yields a function, and calling it composes the markup from the
 * helpers in draw. No state is changed between calls, so the order in which pictures are requested
 * does not matter. Within a picture the order does matter, because later elements cover earlier
 * ones.
 */
import { food, gradient, sign, svg, words } from './draw'
import { rankingHeader } from './ranking-pictures'

const INK = '#1B1B1B'
/**
 * This is the markup of a gradient, not a colour. A drawing that uses it must put it into its defs
 * and then refer to it as url(#green); without the defs the reference points to nothing. Here the
 * green runs from #00A078 to #005A46.
 */
const GREEN = gradient('green', '#00A078', '#005A46')

/**
 * A drawing is a function without arguments, so that the table can hold pictures that are not
 * drawn yet. Builders such as disc and stamp take their settings first and return such a function,
 * which is why the table calls them with brackets but gives plain arrow functions for the one-off
 * pictures.
 */
type Drawing = () => string

/**
 * A dark sign of size 56 centred in a square of 64, which leaves a margin of 4 at the sides. The
 * path's ending has no influence on the result: entries that end in png get SVG markup as well.
 */
const icon = (name: string): Drawing => () => svg(64, 64, sign(name, 32, 32, 56, INK))

/** The sign in white on a disc of the brand's green. */
function disc(name: string, fill = 'url(#green)'): Drawing {
  // The gradient is written into the defs even if another fill is given, as for the WeChat disc
  // with #07C160; it is then simply not referred to. The radius of 42 around the centre at 44
  // leaves 2 units free at the edges, so the disc is not cut off.
  return () =>
    svg(88, 88, `<defs>${GREEN}</defs><circle cx="44" cy="44" r="42" fill="${fill}"/>${sign(name, 44, 44, 50, '#fff')}`)
}

/** The marker of a store on a map. Its tip is in the middle of the lower edge. */
function pin(colour: string): Drawing {
  // The path starts at the tip at 33, 94, curves up to 4, 33, goes round the head in a half circle
  // of radius 29 to 62, 33, and returns to the tip. The tip stays 2 units above the lower edge of
  // 96 to leave room for the white outline. If the size changes, keep the tip at half the width,
  // or the marker will point beside its place.
  return () => svg(66, 96, `<path d="M33 94Q4 56 4 33a29 29 0 0 1 58 0q0 23 -29 61z" fill="${colour}" stroke="#fff" stroke-width="3"/>${sign('store-2-fill', 33, 33, 32, '#fff')}`)
}

/**
 * The body is markup in the coordinates of the whole picture, not a complete SVG of its own. It
 * comes after the green rectangle, since it would be hidden beneath it otherwise. It may refer to
 * url(#green) itself, because the gradient is already defined here.
 */
function greenGround(width: number, height: number, body: string) {
  return svg(width, height, `<defs>${GREEN}</defs><rect width="${width}" height="${height}" fill="url(#green)"/>${body}`)
}

/** Things to eat spread over a header. */
function scatter(places: [name: string, x: number, y: number, size: number][], opacity = 1) {
  // The opacity belongs to the group and not to the single things, so where two of them overlap,
  // the lower one does not shine through the upper one. Later places lie over earlier ones. A
  // place is spread into the arguments of food, so its order of name, x, y and size must stay the
  // same as there.
  return `<g opacity="${opacity}">${places.map(place => food(...place)).join('')}</g>`
}

/** A stamp at the end of a goods card, in place of its buttons. */
function stamp(text: string, colour: string): Drawing {
  // The mask cuts a gap into the rings for the text. White parts of a mask show and black ones
  // hide; the second rectangle has no fill and is therefore black. It reaches from y 54 to 90,
  // with its middle at 72, where the text stands. The text is outside the masked group, or it
  // would vanish in the gap too. Because the mask is applied inside the rotated group, the gap
  // turns with the rings, and the card behind remains visible through it.
  return () => svg(136, 128, `<mask id="band"><rect width="136" height="128" fill="#fff"/><rect x="20" y="54" width="112" height="36"/></mask><g transform="rotate(-18 76 72)" opacity=".85">
    <g mask="url(#band)" fill="none" stroke="${colour}"><circle cx="76" cy="72" r="44" stroke-width="3"/><circle cx="76" cy="72" r="38" stroke-width="1.5" stroke-dasharray="4 4"/></g>${words(text, 76, 72, 27, colour)}</g>`)
}

/** A ribbon over the corner of a goods' picture. */
function ribbon(colour: string, text = ''): Drawing {
  // The path goes down the right side to y 52, up to 43 in the middle and down again to 52 at the
  // left, which gives the swallowtail at the lower end. The text is centred at y 21, above that
  // cut. It is optional, because the ribbon for the ranks after the third has no number.
  return () => svg(44, 52, `<path d="M0 0h44v52l-22 -9l-22 9z" fill="${colour}"/>${words(text, 22, 21, 26, '#fff')}`)
}

/** The background of a newcomer's coupon. Two notches separate the amount from its conditions. */
function newcomerCoupon(width: number): Drawing {
  // The fold lies a little left of the middle, so the conditions get more room than the amount.
  // Rounding keeps whole numbers in the path: a width of 328 gives 154.16 and so 154, and 298
  // gives 140.06 and so 140.
  const fold = Math.round(width * 0.47)
  // The outline runs clockwise, along the top to the right and along the bottom back to the left.
  // The corners bend with sweep 1, but the notches with sweep 0, so that they cut into the ticket
  // instead of bulging out. Each notch is 20 wide around the fold: for a fold at 154 the upper one
  // goes from 144 to 164 and the lower one from 164 to 144. The dashed line stops at 22 and 118,
  // clear of the notches, which are 10 deep.
  return () => svg(width, 140, `<path d="M16 0H${fold - 10}a10 10 0 0 0 20 0H${width - 16}a16 16 0 0 1 16 16V124a16 16 0 0 1 -16 16H${fold + 10}a10 10 0 0 0 -20 0H16a16 16 0 0 1 -16 -16V16a16 16 0 0 1 16 -16z" fill="#FFF6EE"/>
    <path d="M${fold} 22V118" stroke="#FFB9A3" stroke-width="2" stroke-dasharray="6 6"/>`)
}

/**
 * The order decides the place on the shelves, which are filled row by row with five things each.
 * The cheese-wedge has index 7, so it stands in column 2 of row 1, at x 110 + 2 * 132 = 374 and y
 * 110 + 150 = 260. The 15 names fill three rows. A sixteenth would begin a fourth at y 560, at the
 * lower edge of a picture that is 564 high.
 */
const SHELF = ['red-apple', 'carrot', 'tomato', 'lemon', 'grapes', 'bread', 'glass-of-milk', 'cheese-wedge', 'avocado', 'banana', 'watermelon', 'strawberry', 'broccoli', 'fish', 'basket']

/** A store, as its visitors see it. */
function shopPicture(ground: string, things: [name: string, x: number, y: number, size: number][]): Drawing {
  // The strip from y 440 down to the lower edge is painted before the things, so that they can
  // stand in front of it. The lowest row of the shelves, for instance, has its middle at 410 and
  // size 100, and so reaches 20 units into the strip. Things that come later in the list cover
  // earlier ones.
  return () => svg(750, 564, `<rect width="750" height="564" fill="${ground}"/><rect y="440" width="750" height="124" fill="#C3E2DB"/>${scatter(things)}`)
}

/** The app's own pictures and those it shares with the chain's other apps, by their path. */
export const SHARED_PICTURES: Record<string, Drawing> = {
  'xcx/V3/default-proimg.png': () => svg(300, 300, `<rect width="300" height="300" fill="#F3F7F6"/>${sign('basket-2-line', 150, 150, 120, '#C3E2DB')}`),

  'xcx/icons/icon-back.png': icon('left-line'),
  'xcx/icons/icon-search.png': icon('search-line'),
  'xcx/icons/icon-share.png': icon('share-forward-line'),
  'xcx/icons/icon-cart.png': icon('shopping-cart-1-line'),
  'xcx/icons/icon-home.png': icon('home-3-line'),
  'xcx/icons/icon-star-fill.png': icon('star-fill'),
  'xcx/icons/icon-refund-tips.svg': icon('question-line'),
  'xcx/icons/icon-positive.png': icon('thumb-up-2-line'),
  'xcx/icons/icon-bookmark.png': icon('bookmark-line'),
  'xcx/icons/icon-refund.png': icon('refund-cny-line'),
  'xcx/icons/icon-calendar.png': icon('calendar-line'),

  'xcx/index/velora_logo_whi.png': () => svg(240, 80, `${sign('leaf-fill', 36, 40, 52, '#fff')}${words('禾岚食品', 150, 42, 40, '#fff')}`),
  'xcx/imgs/class_search.png': icon('search-line'),
  'xcx/nationwide.png': () => svg(560, 64, `<rect width="560" height="64" rx="12" fill="#FFF0E7"/>${sign('truck-line', 44, 32, 36, '#E8590C')}${words('快递配送 · 预计1-3天送达全国', 292, 33, 24, '#E8590C')}`),

  'qorapp/icons/cart_float_v2.png': disc('shopping-cart-2-fill'),
  'qorapp/icons/map_location.png': () => svg(88, 88, `<circle cx="44" cy="44" r="42" fill="#005A46" opacity=".2"/><circle cx="44" cy="44" r="25" fill="#fff"/><circle cx="44" cy="44" r="18" fill="#005A46"/>`),
  'qorapp/icons/position.png': () => svg(80, 80, `<circle cx="40" cy="40" r="38" fill="#fff" stroke="#EEEEEE" stroke-width="2"/>${sign('aiming-2-line', 40, 40, 44, INK)}`),
  'qorapp/icons/wechat.png': disc('wechat-fill', '#07C160'),

  'qorapp/imgs/login/phone.png': disc('cellphone-fill'),
  'qorapp/imgs/login/bg_header.png': () => greenGround(750, 520, `
    ${scatter([['banana', 90, 330, 110], ['tomato', 640, 130, 110], ['lemon', 700, 330, 130], ['carrot', 520, 300, 100], ['avocado', 250, 210, 90]], 0.9)}
    <path d="M-10 440q385 -90 770 0v90h-770z" fill="#fff"/>`),
  'qorapp/imgs/login/bg_login_v2.jpg': () => svg(750, 1624, `<defs>${GREEN}</defs><rect width="750" height="1624" fill="#fff"/><path d="M0 0h750v420q-375 120 -750 0z" fill="url(#green)"/>
    ${scatter([['carrot', 110, 330, 110], ['tomato', 630, 200, 110], ['grapes', 660, 380, 120], ['bread', 300, 180, 100]], 0.9)}`),
  'qorapp/imgs/login/background_for_mini_v2.png': () => svg(630, 420, `<defs>${gradient('sky', '#E4F4F1', '#C3E2DB')}</defs><rect width="630" height="420" rx="24" fill="url(#sky)"/>
    ${scatter([['shopping-cart', 315, 220, 220], ['red-apple', 120, 130, 80], ['glass-of-milk', 510, 130, 80], ['fish', 520, 310, 90], ['carrot', 110, 310, 80]])}`),

  'qorapp/imgs/address/instant.png': () => svg(64, 64, sign('ebike-fill', 32, 32, 60, '#00A078')),
  'qorapp/imgs/address/nationwide.png': () => svg(64, 64, sign('truck-fill', 32, 32, 60, '#00A078')),

  'qorapp/imgs/bg_update_version.png': () => svg(750, 582, `<defs>${gradient('sky', '#C3E2DB', '#EAF5F2')}<linearGradient id="fade" x1="0" y1="0" x2="0" y2="1"><stop offset=".6" stop-color="#fff" stop-opacity="0"/><stop offset="1" stop-color="#fff"/></linearGradient></defs>
    <rect width="750" height="582" fill="url(#sky)"/>${scatter([['rocket', 590, 260, 210], ['avocado', 430, 120, 70], ['tomato', 690, 110, 60], ['carrot', 440, 310, 70]])}<rect width="750" height="582" fill="url(#fade)"/>`),
  'qorapp/imgs/permission/location.png': () => svg(550, 424, `<rect width="550" height="424" rx="24" fill="#EAF5F2"/>
    <path d="M0 300l180 -60 130 50 240 -90v200a24 24 0 0 1-24 24H24a24 24 0 0 1-24-24z" fill="#C3E2DB"/><path d="M60 424l150 -170 110 40 90 130" fill="none" stroke="#fff" stroke-width="14"/>
    <ellipse cx="275" cy="300" rx="46" ry="12" fill="#005A46" opacity=".2"/>${sign('location-fill', 275, 196, 210, '#005A46')}`),
  'qorapp/imgs/index/back-top.png': () => svg(88, 88, `<circle cx="44" cy="44" r="42" fill="#fff" stroke="#E4E9E7" stroke-width="2"/>${sign('arrow-to-up-line', 44, 44, 44, '#005A46')}`),
  'qorapp/imgs/index/redpacket_pop_top.png': () => svg(620, 300, `<defs><linearGradient id="red" x1="0" y1="0" x2="0" y2="1"><stop stop-color="#FF5A44"/><stop offset="1" stop-color="#D80C18"/></linearGradient></defs><path d="M30 120a40 40 0 0 1 40 -40h480a40 40 0 0 1 40 40v180H30z" fill="url(#red)"/>
    ${scatter([['red-envelope', 310, 130, 210], ['coin', 130, 170, 76], ['coin', 500, 130, 60], ['party-popper', 480, 220, 80]])}`),

  'qorapp/imgs/share.jpg': () => greenGround(500, 400, `${scatter([['avocado', 80, 90, 90], ['tomato', 420, 80, 80], ['carrot', 90, 320, 90], ['fish', 410, 320, 100], ['shopping-bags', 250, 250, 150]], 0.9)}${words('禾岚食品', 250, 110, 60, '#fff')}`),
  'qorapp/imgs/index/update-version.png': () => greenGround(630, 260, `<circle cx="470" cy="150" r="150" fill="#fff" opacity=".1"/>${scatter([['rocket', 470, 136, 190], ['avocado', 120, 80, 70], ['tomato', 240, 190, 64], ['carrot', 300, 70, 56]])}`),
  'qorapp/imgs/index/birthday_gift_v2.png': () => svg(602, 560, `<defs>${gradient('sky', '#FFF3E0', '#FFD3B0')}</defs><rect width="602" height="560" rx="40" fill="url(#sky)"/><circle cx="301" cy="300" r="210" fill="#fff" opacity=".55"/>
    ${scatter([['birthday-cake', 301, 290, 300], ['balloon', 110, 160, 120], ['balloon', 500, 150, 100], ['wrapped-gift', 480, 440, 130], ['party-popper', 116, 440, 120]])}`),
  'qorapp/imgs/coupon/newcomer_coupon_bg.png': newcomerCoupon(328),
  'qorapp/imgs/coupon/newcomer_coupon_bg_s.png': newcomerCoupon(298),

  'qorapp/imgs/check_more.png': icon('down-line'),
  'qorapp/imgs/products/card/brand_label.png': () => svg(132, 40, `<defs>${GREEN}</defs><path d="M0 0h112a20 20 0 0 1 20 20v20H0z" fill="url(#green)"/>${words('禾岚自有', 64, 21, 24, '#fff')}`),
  'qorapp/imgs/products/card/restocking.png': stamp('补货中', '#999999'),
  'qorapp/imgs/products/card/rush_soldout.png': stamp('已抢光', '#D80C18'),
  'qorapp/imgs/products/card/locked.png': stamp('未解锁', '#999999'),
  'qorapp/imgs/products/card/buyed.png': stamp('已购买', '#00A078'),
  'qorapp/imgs/products/detail/limit-background.png': () => svg(750, 132, `<defs><linearGradient id="red" x1="0" y1="0" x2="1" y2="0"><stop stop-color="#FF5A44"/><stop offset="1" stop-color="#D80C18"/></linearGradient></defs>
    <rect width="750" height="132" fill="url(#red)"/><path d="M510 0h240v132H470z" fill="#fff" opacity=".16"/>`),
  'qorapp/imgs/products/detail/limit-txt.png': () => svg(176, 44, `${sign('lightning-fill', 20, 22, 36, '#FFE08A')}${words('限时抢购', 106, 23, 32, '#fff')}`),
  'qorapp/imgs/recommend_title_bg.png': () => svg(750, 88, `${sign('leaf-fill', 262, 46, 30, '#82BFB0')}${words('为你推荐', 375, 46, 34, '#1B1B1B')}<g transform="matrix(-1 0 0 1 976 0)">${sign('leaf-fill', 488, 46, 30, '#82BFB0')}</g>`),

  'qorapp/imgs/order/icon_del.png': () => svg(48, 48, `<circle cx="24" cy="24" r="22" fill="#000" opacity=".55"/>${sign('close-line', 24, 24, 28, '#fff')}`),
  'qorapp/imgs/order/i_camera.png': () => svg(64, 64, sign('camera-2-line', 32, 32, 60, '#999999')),
  'xcx/rules/taste-test.png': () => svg(750, 1000, `<rect width="750" height="1000" fill="#EAF5F2"/>${words('测评规则', 375, 120, 48, '#005A46')}
    ${['每单最多选3份测评商品', '每款商品最多2份', '收货后7天内写下您的看法', '认真的看法有机会得到积分'].map((rule, at) => words(rule, 375, 260 + at * 90, 32, '#1B1B1B')).join('')}`),
  'qorapp/icons/half_star_v2.png': () => svg(56, 56, `<defs>${GREEN}<clipPath id="half"><rect width="28" height="56"/></clipPath></defs>${sign('star-fill', 28, 28, 56, '#EEEEEE')}<g clip-path="url(#half)">${sign('star-fill', 28, 28, 56, '#005A46')}</g>`),
  'qorapp/imgs/store/new-store-banner-icon.png': () => svg(110, 108, food('convenience-store', 55, 54, 92)),
  'qorapp/imgs/store/user-review-bubble.png': () => svg(442, 96, `<path d="M12 20h24l14 -16l14 16h366a12 12 0 0 1 12 12v52a12 12 0 0 1 -12 12H12a12 12 0 0 1 -12 -12V32a12 12 0 0 1 12 -12z" fill="#FFF0E7"/>`),
  'qorapp/imgs/store/store-tasting-banner.png': () => greenGround(750, 240, `${scatter([['watermelon', 620, 120, 140], ['cheese-wedge', 480, 160, 90], ['strawberry', 510, 70, 70]])}
    ${words('到店品美味', 48, 96, 56, '#fff', 'start')}${words('先尝后买，好吃再带走', 48, 160, 28, '#C3E2DB', 'start')}`),
  'xcx/store/front.png': shopPicture('#EAF5F2', [['convenience-store', 375, 250, 330], ['potted-plant', 130, 380, 110], ['potted-plant', 620, 380, 110]]),
  'xcx/store/shelves.png': shopPicture('#FFF6EE', SHELF.map((name, at) => [name, 110 + at % 5 * 132, 110 + Math.floor(at / 5) * 150, 100])),
  'xcx/store/counter.png': shopPicture('#F3F7F6', [['shopping-cart', 220, 270, 260], ['bread', 500, 180, 120], ['fish', 560, 330, 150]]),
  'xcx/store/delivery-range.png': () => svg(750, 1100, `<rect width="750" height="1100" fill="#EAF5F2"/>${words('配送范围', 375, 110, 56, '#005A46')}
    ${['厦门市', '泉州市', '漳州市', '深圳市', '大连市'].map((city, at) => `<rect x="60" y="${200 + at * 160}" width="630" height="130" rx="24" fill="#fff"/>${sign('location-fill', 130, 265 + at * 160, 56, '#00A078')}${words(city, 190, 248 + at * 160, 36, '#1B1B1B', 'start')}${words('门店周边3公里内', 190, 292 + at * 160, 24, '#666666', 'start')}`).join('')}`),
  'xcx/store/licence.png': () => svg(750, 1000, `<rect width="750" height="1000" fill="#FFF9EC"/><rect x="40" y="40" width="670" height="920" fill="none" stroke="#C9A55C" stroke-width="8"/>${words('营业执照', 375, 200, 72, '#1B1B1B')}${words('禾岚食品（演示）', 375, 330, 36, '#666666')}`),
  'xcx/store/arrow_up.png': () => svg(80, 40, '<path d="M14 28L40 14l26 14" fill="none" stroke="#BBBBBB" stroke-width="8" stroke-linecap="round" stroke-linejoin="round"/>'),
  'xcx/store/marker.png': pin('#82BFB0'),
  'xcx/store/marker_checked.png': pin('#005A46'),

  'qorapp/imgs/rank/i_top1.png': () => svg(64, 64, food('1st-place-medal', 32, 32, 64)),
  'qorapp/imgs/rank/i_top2.png': () => svg(64, 64, food('2nd-place-medal', 32, 32, 64)),
  'qorapp/imgs/rank/i_top3.png': () => svg(64, 64, food('3rd-place-medal', 32, 32, 64)),
  'qorapp/imgs/rank/bg_top1.png': ribbon('#E5A823', '1'),
  'qorapp/imgs/rank/bg_top2.png': ribbon('#8C9DAB', '2'),
  'qorapp/imgs/rank/bg_top3.png': ribbon('#C27B48', '3'),
  'qorapp/imgs/rank/bg_topn.png': ribbon('#7C8B86'),
  'qorapp/imgs/rank/bg_detail.png': () => rankingHeader('禾岚榜单', '街坊都在买', 'trophy'),
  'qorapp/imgs/rank/bg_rank_v2': () => svg(750, 640, `<defs>${GREEN}<linearGradient id="fade" x1="0" y1="0" x2="0" y2="1"><stop offset=".7" stop-color="#EDF2F0" stop-opacity="0"/><stop offset="1" stop-color="#EDF2F0"/></linearGradient></defs>
    <rect width="750" height="640" fill="url(#green)"/>${scatter([['red-apple', 660, 212, 84], ['broccoli', 90, 250, 100], ['fish', 580, 282, 76], ['glass-of-milk', 190, 120, 70]], 0.85)}
    ${words('禾岚榜单', 375, 204, 76, '#fff')}${words('街坊都在买', 375, 272, 28, '#C3E2DB')}<rect width="750" height="640" fill="url(#fade)"/>`),

  'qorapp/imgs/self-authorize/bg_top.png': () => svg(750, 480, scatter([['shopping-bags', 150, 190, 150], ['avocado', 620, 150, 120], ['cheese-wedge', 400, 100, 90]], 0.35)),
  'qorapp/imgs/self-authorize/bg_bottom.png': () => svg(750, 360, `<path d="M0 140q375 -140 750 0v220H0z" fill="#fff" opacity=".14"/>${scatter([['basket', 600, 200, 150], ['banana', 130, 240, 110]], 0.35)}`),
  'qorapp/imgs/self-authorize/tip.png': () => svg(320, 240, `<defs>${GREEN}</defs><rect x="90" y="20" width="140" height="130" rx="12" fill="url(#green)"/><rect x="104" y="34" width="112" height="88" rx="4" fill="#fff"/>
    ${sign('scan-line', 160, 78, 70, '#005A46')}<path d="M140 150h40v40h-40z" fill="#82BFB0"/><rect x="70" y="186" width="180" height="24" rx="8" fill="#005A46"/>`),
}
