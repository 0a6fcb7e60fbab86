import type { CartData } from '../../../src/api/cart-data'
import type { OrderSettlement } from '../../../src/api/settlement'
import { afterAll, beforeEach, expect, it } from 'vitest'
import { newcomerCoupons, redPacketCoupons } from '../../data/coupons'
import { startServices } from '../../server'

const services = await startServices()
const { chain } = services
const member = chain.members.byMobile('13800000001')!
const { token } = chain.sessions.open({ member })
const { score } = member
beforeEach(() => {
  member.cart.splice(0)
  member.coupons.splice(0)
  member.gifts.clear()
  member.score = score
})
afterAll(services.stop)

const [home] = member.addresses
const context = { store_id: '1001', delivery_type: 2, latitude: home.latitude, longitude: home.longitude, address_id: home.address_id }

async function post<Data>(path: string, body: object = {}): Promise<{ errno: string, errmsg: string, data: Data }> {
  const response = await fetch(`${services.url}/services/store/${path}`, {
    method: 'POST',
    body: JSON.stringify({ ...context, ...body }),
    headers: { authorization: `Bearer ${token}` },
  })
  return response.json()
}

const load = async (fields = {}) => (await post<{ goods: CartData }>('apiv1/cart/index', fields)).data.goods
const idOf = (name: string) => chain.goods.byName(name)?.goods_id ?? name

/** Adds goods to the cart, as goods lists do. Takes a number of pieces or the fields of the call for each name. */
async function fill(lines: Record<string, number | object>) {
  for (const [name, fields] of Object.entries(lines)) {
    const { errmsg } = await post('api/cart/addgoods', { goods_id: idOf(name), ...(typeof fields === 'number' ? { quantity: fields } : fields) })
    expect([name, errmsg]).toEqual([name, ''])
  }
}

function moneyOf(cart: CartData) {
  return [cart.total_goods_amount, cart.promotion_money, cart.coupon_money, cart.total_cost, cart.deliver_fee, cart.total_real_price].map(Number)
}

it.each<[string, Record<string, number | object>, number[], object?]>([
  ['small goods with the basic fee', { '胡萝卜 500g': 3, '西兰花 350g': 1 }, [17.5, 0, 0, 0, 5, 22.5]],
  ['no basic fee from 39 yuan', { '黄牛腱子 350g': 1 }, [42.9, 0, 0, 0, 0, 42.9]],
  ['no fee for who collects', { '胡萝卜 500g': 1 }, [3.2, 0, 0, 0, 0, 3.2], { delivery_type: 1 }],
  ['a flash sale', { '红颜草莓 300g': 2 }, [53.8, 14, 0, 0, 0, 39.8]],
  ['the second piece for half, rounded for the shop', { '羊肉卷 300g': 3 }, [110.7, 18.45, 0, 0, 0, 92.25]],
  ['a batch that ends sooner', { [`${idOf('北海道吐司 400g')}9`]: 2 }, [27.8, 14, 0, 0, 5, 18.8]],
  ['a preparation', { '东海大黄鱼 400g': { quantity: 2, property_value_id_list: [13] } }, [59.8, 0, 0, 3, 0, 62.8]],
  ['goods that are cheaper together', { '牛筋丸 500g': 2, '火锅豆腐 300g': 2, '番茄火锅底料 200g': 1 }, [109.5, 10, 0, 0, 0, 99.5]],
  ['a taster\'s price for a large enough order', { '西兰花 350g': 3, '贵妃小番茄 300g': { type: 4 } }, [33.6, 5, 0, 0, 5, 33.6]],
  ['no taster\'s price for a smaller one', { '西兰花 350g': 1, '贵妃小番茄 300g': { type: 4 } }, [17.8, 0, 0, 0, 5, 22.8]],
  ['an exchange', { '黄牛腱子 350g': 2, '小葱 50g': { type: 2, bill_id: '3009' } }, [87.3, 1.4, 0, 0, 0, 85.9]],
  ['parcels with their own fee', { '胡萝卜 500g': 1, '鼓浪屿馅饼 8枚': 1 }, [26.1, 0, 0, 0, 15, 41.1]],
  ['what is booked ahead, without a fee', { '阿拉斯加野生帝王蟹熟冻整只礼盒 附食用剪刀与姜醋汁 1只约2kg': 1 }, [1288, 0, 0, 0, 0, 1288]],
])('prices %s', async (_, lines, money, fields) => {
  await fill(lines)
  expect(moneyOf(await load(fields))).toEqual(money)
})

const groupOf = (cart: CartData, name: string) => cart.hour?.bill.find(({ label }) => label?.name === name)

it('gives gifts for enough goods, and lets the customer choose them', async () => {
  await fill({ '开心果 200g': 2 })
  const gifts = async () => groupOf(await load(), '满赠')?.free_sale?.map(({ name }) => name)
  expect(await gifts()).toEqual(['葡萄干 250g', '芒果干 100g'])

  const bill = { bill_id: '3012', bill_key: 'bill-3012' }
  const choose = (...names: string[]) => post('api/freesale/selection', { ...bill, list: names.map(name => ({ goods_id: idOf(name) })) })
  await choose('芒果干 100g', '糖炒板栗仁 100g')
  expect(await gifts()).toEqual(['芒果干 100g', '糖炒板栗仁 100g'])
  expect((await choose('开心果 200g')).errno).toBe('230717')

  await post('api/cart/decrease', { goods_id: idOf('开心果 200g') })
  expect(await gifts()).toEqual([])
})

it('keeps an exchanged goods aside until the order is large enough again', async () => {
  const offer = { type: 2, bill_id: '3009' }
  expect(await post('api/cart/addgoods', { goods_id: idOf('小葱 50g'), ...offer })).toMatchObject({ errno: '231205' })
  await fill({ '澳洲眼肉牛排 200g': 1, '小葱 50g': offer })
  const cart = await load()
  expect(cart.hour?.full_court).toMatchObject({ is_standard: true, label: { promotion_name: '更多换购' }, exchange_sale: [{ name: '小葱 50g', cart_type: 2, promotion_price: '0.10' }] })

  const [steak] = member.cart
  const { data } = await post<{ list: CartData }>('apiv1/cart/select', { cart_id: [steak.cart_id], is_selected: 0 })
  expect(data.list).toMatchObject({
    total_real_price: '0.00',
    hour: { full_court: { is_standard: false, label: { promotion_name: '去凑单' } } },
    lack_list: [{ name: '小葱 50g' }],
  })
})

it('takes points for goods and gives them back', async () => {
  const item = { items_id: '3102' }
  await post('api/scoreactivity/exchange/', item)
  expect([member.score, moneyOf(await load())]).toEqual([score - 500, [39.9, 0, 0, 0, 5, 14.9]])
  expect((await post('apiv1/cart/deletegoods', { cart_id_array: [] })).data).toMatchObject({ hour: { bill: [{ list: [{ score_num: 500 }] }] } })
  await post('api/scoreactivity/cancelexchange/', { ...item, quantity: 1 })
  expect([member.score, member.cart]).toEqual([score, []])
})

it('puts other options in the place of a line, or leaves it as it was', async () => {
  await fill({ '东海大黄鱼 400g': { property_value_id_list: [11] }, '西兰花 350g': 1 })
  const [fish] = member.cart
  const change = (property: number) => post<CartData>('apiv1/cart/exchangegoods', {
    goods_id: fish.goods_id,
    source_goods_id: fish.goods_id,
    source_cart_id: member.cart[0].cart_id,
    quantity: 2,
    property_value_id_list: [property],
  })
  expect((await change(99)).errmsg).toBe('请选择商品属性')
  expect(member.cart[0]).toBe(fish)
  expect((await change(13)).data.hour?.bill[0].list).toMatchObject([{ cart_num: 2, property_list: [{ cost: 1.5 }] }, { name: '西兰花 350g' }])
})

/** Loads the cart and settles its chosen lines, as the app does. */
async function settle(fields: object = {}) {
  const cart = await load()
  const lines = [...cart.hour?.bill ?? [], ...cart.book?.flatMap(({ bill }) => bill) ?? []]
    .flatMap(({ list, exchange_sale, free_sale }) => [...list, ...exchange_sale ?? [], ...free_sale ?? []])
  const list = [...lines, ...cart.hour?.full_court?.exchange_sale ?? [], ...cart.nationwide?.list ?? []]
    .filter(({ is_selected, is_disable_property, is_lack }) => is_selected && !is_disable_property && !is_lack)
    .map(({ cart_id, cart_num }) => ({ cart_id, quantity: cart_num }))
  return { cart, ...await post<OrderSettlement>('apiv1/cart/check', { list, ...fields }) }
}

it('settles to the cent what the cart shows, with every kind of goods', async () => {
  member.coupons.push(...newcomerCoupons())
  await fill({
    '开心果 200g': 2,
    '小葱 50g': { type: 2, bill_id: '3009' },
    '东海大黄鱼 400g': { property_value_id_list: [13] },
    '鼓浪屿馅饼 8枚': 1,
    '阿拉斯加野生帝王蟹熟冻整只礼盒 附食用剪刀与姜醋汁 1只约2kg': 1,
  })
  const { cart, data } = await settle()
  expect(moneyOf(cart)).toEqual([1408.1, 1.4, 15, 1.5, 10, 1403.2])
  expect(data).toMatchObject({ goods: { real_amount: cart.total_real_price, coupon_list: [{ is_checked_has: 1 }, { is_checked_has: 0 }] }, tips_goods_list: [], tips_quantity_list: [], tips_express_list: [] })
  expect(data.goods.hour.list.map(({ name, real_amount }) => [name, real_amount])).toEqual([
    ['东海大黄鱼 400g', '31.40'],
    ['开心果 200g', '65.80'],
    ['小葱 50g', '0.10'],
    ['葡萄干 250g', '0.00'],
    ['芒果干 100g', '0.00'],
  ])
})

it.each<[string, Record<string, number>, string, object?]>([
  ['a cart that another phone changed', { '西兰花 350g': 3 }, '153008', { list: [] }],
  ['too little for a delivery', { '西兰花 350g': 1 }, '154004'],
  ['more than a rider carries', { '五常稻花香 5kg': 7 }, '154005'],
  ['a time that is over', { '西兰花 350g': 3 }, '260327', { advance_time: '00:00-01:00', is_nextday_advance: 0 }],
  ['goods for an order that was sent', { '西兰花 350g': 3 }, '20250122', { add_order_id: '20260001' }],
  ['another member\'s number', { '西兰花 350g': 3 }, '120206', { member_mobile: '13800000009' }],
])('settles nothing with %s', async (_, lines, errno, fields = {}) => {
  await fill(lines)
  expect((await settle(fields)).errno).toBe(errno)
})

it('tells once of a new price and of pieces that are gone', async () => {
  const flash = chain.goods.byName('黑猪五花肉 350g')?.flash
  const milk = chain.goods.byName('每日鲜牛奶 950ml')
  if (!flash || !milk)
    throw new Error('The goods are gone from the shelves')
  await fill({ '黑猪五花肉 350g': 2, '每日鲜牛奶 950ml': 3 })
  const [pork, bottles] = member.cart
  const list = member.cart.map(({ cart_id, num }) => ({ cart_id, quantity: num }))
  await load()
  flash.price = 19.9
  milk.stock = 1
  const check = (fields = {}) => post<OrderSettlement>('apiv1/cart/check', { list, ...fields })
  expect((await check()).data).toMatchObject({ tips_goods_list: [{ cart_id: pork.cart_id }], tips_quantity_list: [{ cart_id: bottles.cart_id, diff_quantity: -2 }] })
  list[1].quantity = 1
  expect((await check({ confirm_cart_id: pork.cart_id })).data).toMatchObject({ tips_goods_list: [], tips_quantity_list: [] })
})

it.each<[string, Record<string, number>, object]>([
  ['takes a coupon off the delivery fee', { '西兰花 350g': 3 }, { deliver_coupon_list: [{ is_checked_has: 1 }], deliver_coupon_unavailable: [] }],
  ['keeps it for another order where nothing is left of the fee', { '黄牛腱子 350g': 1 }, { deliver_coupon_list: [], deliver_coupon_unavailable: [{ reason: '本单没有可抵扣的配送费' }] }],
])('%s', async (_, lines, coupons) => {
  member.coupons = redPacketCoupons().filter(({ coupon_type }) => coupon_type === 2)
  await fill(lines)
  const list = member.cart.map(({ cart_id, num }) => ({ cart_id, quantity: num }))
  expect((await post<OrderSettlement>('apiv1/cart/check', { list })).data.goods).toMatchObject(coupons)
})

it('loads no cart for an address that the store does not reach', async () => {
  const { latitude, longitude, address_id } = member.addresses[2]
  expect(await post('apiv1/cart/index', { latitude, longitude, address_id })).toMatchObject({ errno: '9230818', errmsg: '禾岚会展店' })
  expect((await post('apiv1/cart/index', { latitude, longitude, address_id, delivery_type: 1 })).errno).toBe('0')
})

it('shows each kind of line in its place', async () => {
  const moon = chain.members.byMobile('13800000003')!
  member.cart.push(...moon.cart.map(line => ({ ...line, store_id: '1001' })))
  const cart = await load()
  expect(cart.hour?.bill.map(({ promotion_bill, list }) => [promotion_bill.temp_type, list.map(({ name, cart_num, quantity, is_disable_property, is_selected }) => [name, cart_num, quantity, is_disable_property, is_selected])])).toEqual([
    [1, [['西兰花 350g', 2, 2, 0, 1], ['每日坚果 7包', 1, 1, 0, 1], ['三黄鸡 1只约1kg', 1, 1, 1, 0], ['无糖希腊酸奶 150g', 5, 2, 0, 1]]],
    [100, [['洋槐蜂蜜 500g', 1, 1, 0, 1]]],
    [18, [['青虾滑 150g', 1, 1, 0, 1]]],
    [17, [['每日鲜牛奶 950ml', 1, 1, 0, 1]]],
  ])
  expect([cart.lack_list, cart.book?.[0].bill[0].list, cart.nationwide?.list].map(list => list?.map(({ name, label_tips, delivery_at_name }) => [name, label_tips || delivery_at_name])))
    .toEqual([[['安岳黄柠檬 3个装', undefined], ['智利车厘子 500g', '活动商品\n已抢光']], [['手作鲜果生日蛋糕 6寸', '']], [['鼓浪屿馅饼 8枚', undefined]]])
})
