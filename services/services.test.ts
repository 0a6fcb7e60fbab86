/*
 * Tests the services mostly over real HTTP, against one server that starts once and is shared by
 * the whole run. The tests also hold the server's own `chain` object, through which they read SMS
 * codes, open sessions, expire tokens and set the clock. Members, orders and sessions therefore
 * carry over from one test to the next, while planned faults are cleared after each test.
 */
import { afterAll, afterEach, describe, expect, it } from 'vitest'
import { createGoods } from './data/goods'
import { Mode } from './data/stores'
import { startServices } from './server'
import { goodsPicture } from './store/goods-record'

const services = await startServices()
const { chain } = services
// A fault planned without a count never runs out, so it would break the tests that follow if it
// stayed.
afterEach(() => services.heal())
afterAll(() => services.stop())

/**
 * Posts JSON and merges the HTTP status with the parsed answer, so that one match can look at
 * `status`, `errno` and `data`. The answer must be JSON, and a `status` in its body would replace
 * the HTTP one.
 */
async function send(service: string, path: string, body: object = {}, token?: string) {
  const response = await fetch(`${services.url}/services/${service}/${path}`, {
    method: 'POST',
    body: JSON.stringify(body),
    headers: token ? { authorization: `Bearer ${token}` } : {},
  })
  return { status: response.status, ...await response.json() }
}

const userCentre = (path: string, body?: object, token?: string) => send('user-centre', path, body, token)

describe('login', () => {
  // Asks for a code and reads it from the shared chain, since the test has no phone to receive it.
  async function loginBySms(mobile: string) {
    await userCentre('v1/applogin/smsverifycode', { mobile, type: 20 })
    return userCentre('v1/applogin/smslogin', { mobile, code: chain.sms.codeFor(mobile) })
  }

  it('takes a code once, and makes a member of an unknown number', async () => {
    const mobile = '13900000009'
    await userCentre('v1/applogin/smsverifycode', { mobile, type: 20 })
    const code = chain.sms.codeFor(mobile)

    // The wrong code is tried first, to show that a failed attempt doesn't use up the real one.
    expect((await userCentre('v1/applogin/smslogin', { mobile, code: 'wrong' })).errno).not.toBe('0')
    expect((await userCentre('v1/applogin/smslogin', { mobile, code })).data).toMatchObject({ member: { mobile }, is_new_user: 1 })
    // The second use of the code must fail. A fresh code then finds the member made two calls
    // earlier, so `is_new_user` is 0.
    expect((await userCentre('v1/applogin/smslogin', { mobile, code })).errno).not.toBe('0')
    expect((await loginBySms(mobile)).data.is_new_user).toBe(0)
  })

  it('asks for a refresh when a token ran out, and for a login when it is unknown', async () => {
    const { data: { token_info } } = await loginBySms('13800000001')
    // This path lies outside `v1/`, so the server checks the token before it makes the call. That
    // makes it a probe for the token's state.
    const hasAddress = (token: string) => send('store', '/api/index/getmyaddress', {}, token)
    expect(await hasAddress(token_info.token)).toMatchObject({ errno: '0', data: true })

    chain.sessions.expireAll()
    expect(await hasAddress(token_info.token)).toMatchObject({ status: 432 })
    // Paths under `v1/` skip the server's token check, which is why the expired token can be sent
    // along here.
    const renewed = await userCentre('v1/auth/refresh', { refresh_token: token_info.refresh_token }, token_info.token)
    expect(await hasAddress(renewed.data.token)).toMatchObject({ status: 200 })

    // Logging out ends the whole session: the token then gives 401 instead of 432, and the refresh
    // token from the first login is refused as well.
    await userCentre('v1/auth/logout', {}, renewed.data.token)
    expect(await hasAddress(renewed.data.token)).toMatchObject({ status: 401 })
    expect((await userCentre('v1/auth/refresh', { refresh_token: token_info.refresh_token })).errno).not.toBe('0')
  })

  it('knows a WeChat account once a number is bound to it', async () => {
    // The same code in both logins stands for the same account, so the second one shows what the
    // binding changed.
    const login = () => userCentre('v1/applogin/wechatlogin', { code: 'a-new-account' })
    const { data } = await login()
    expect(data.member).toEqual({})

    const mobile = '13800000002'
    // Requested as type 3 and read back as type 3, whereas the SMS login uses type 20.
    await userCentre('v1/applogin/smsverifycode', { mobile, type: 3 })
    await userCentre('v1/applogin/bindmobile', { mobile, code: chain.sms.codeFor(mobile, 3) }, data.token_info.token)
    expect((await login()).data.member).toMatchObject({ mobile, name: '陈大海' })
  })
})

// Each row gives a title, the position, the way of delivery, and the expected store with whether
// it delivers there. A store can be found and still not deliver, as in the third row.
it.each([
  ['beside the default store', 24.4755, 118.1896, Mode.Instant, '禾岚会展店', true],
  ['in another city', 38.917, 121.639, Mode.Instant, '禾岚青泥洼店', true],
  ['beyond every store\'s reach', 24.7231, 118.152, Mode.Instant, '禾岚优选集美店', false],
  ['to deliver rather than send parcels', 24.4755, 118.1896, Mode.Nationwide, '禾岚会展店', true],
  ['for chosen pickup', 24.455, 118.0785, Mode.Self, '禾岚中山路自提点', false],
  ['in a city without stores', 39.9, 116.4, Mode.Instant, '禾岚全国仓', true],
])('finds the nearest store %s', async (_, latitude, longitude, delivery_type, name, is_deliverable) => {
  const place = { latitude: String(latitude), longitude: String(longitude) }
  const { data } = await send('store', 'api/store/search', { returntype: 'one', ...place, delivery_type, is_change_delivery: true, city: '', company_id: '' })
  expect(data).toMatchObject({ name, is_deliverable })
})

it('counts down to a store\'s closing hour', async () => {
  // The server runs in this process and reads the same clock, so replacing `now` moves its time
  // too. The real clock returns before the expectation, so a failed match doesn't leave later
  // tests in the wrong hour.
  const real = chain.clock.now
  // With closing at 22:00, 21:35 leaves the 25 minutes expected below.
  chain.clock.now = () => new Date('2026-01-02T21:35:00+08:00')
  const { data } = await send('store', 'api/store/closingNotice', { store_id: '1002' })
  chain.clock.now = real
  expect(data.close_notice).toContain('25分钟')
})

// One place for each form of the answer: the first fills `city`, the second leaves it empty and
// names the place in `ad_level_1`.
it.each([
  ['24.475241,118.189563', { nation: '中国', city: '厦门市', district: '思明区' }],
  ['35.69,139.69', { nation: '日本', city: '', ad_level_1: '东京都' }],
])('names the place at %s', async (location, address_component) => {
  // Doesn't go through `send`, because the geocoder reads its fields from the query.
  const geocode = async (key: string) => (await fetch(`${services.url}/services/map/geocoder/v1/?location=${location}&key=${key}&get_poi=1`)).json()
  expect(await geocode('DEMOS-AAAAA-BBBBB-CCCCC-DDDDD-EEEEE')).toMatchObject({ status: 0, result: { address_component } })
  expect(await geocode('wrong')).toMatchObject({ status: 311 })
})

it('goes wrong as planned, as often as planned', async () => {
  // The slashes at both ends show that paths are folded before they are compared. The count of 1
  // is spent by the first call, so the second succeeds; the `cut` further down has no count and
  // lasts until `heal`.
  services.fail('store', '/api/index/getconfig/', { kind: 'refusal', errno: '7', errmsg: 'no' }, 1)
  expect(await send('store', 'api/index/getconfig')).toMatchObject({ errno: '7', errmsg: 'no' })
  expect(await send('store', 'api/index/getconfig')).toMatchObject({ errno: '0' })
  services.fail('*', '*', { kind: 'cut' })
  await expect(send('store', 'api/index/getconfig')).rejects.toThrow()
})

it('has a picture for every goods', async () => {
  // A Set, so that a picture shared by several goods is fetched once.
  const pictures = new Set(chain.goods.all.map(goods => goodsPicture({ host: new URL(services.url).host }, goods)))
  for (const picture of pictures) {
    const response = await fetch(`${picture}-goods_list_v3`)
    // The second argument puts the picture's address into the failure message, which would
    // otherwise not tell which one is missing.
    expect(response.headers.get('content-type'), picture).toBe('image/svg+xml')
    // Only the headers matter here, so the unread body is dropped to release the connection.
    await response.body?.cancel()
  }
  expect((await fetch(`${services.url}/services/files/xcx/goods/loose_nothing_1.png`)).status).toBe(404)
})

it('starts with full flash sales, whatever was sold before in the same process', () => {
  // Both sets come from the same process. If they shared one flash sale object, setting `left` to
  // 0 in the first would show in the second.
  const [before, after] = [createGoods(), createGoods()].map(({ byName }) => byName('红颜草莓 300g')!.flash!)
  before.left = 0
  expect(after.left).toBe(86)
})

describe('appending to a paid order', () => {
  const order_id = '20260001'
  const store = (path: string, body: object, token: string) => send('store', path, body, token)

  it('takes the order\'s own delivery time, and ends once', async () => {
    const { token } = chain.sessions.open({ member: chain.members.byMobile('13800000001') })
    // The empty time differs from the order's 18:00-19:00, so the first call is refused with
    // 20260901. With `is_sync` true the order's own time is taken and the window opens.
    const body = { order_id, store_id: '1001', delivery_type: 2, advance_time: '', is_sync: false }
    expect(await store('api/order/addorder', body, token)).toMatchObject({ errno: '20260901' })
    expect(await store('api/order/addorder', { ...body, is_sync: true }, token)).toMatchObject({ errno: '0' })

    const { data } = await store('apiv1/cart/addordergoods', { company_id: '1000001' }, token)
    expect(data).toMatchObject({ advance_time: '18:00-19:00', goods: [{ cart_num: 2 }, { cart_num: 1 }] })
    // Precision -1 allows a difference of less than 5, so the deadline must lie between 595 and
    // 605 seconds from now.
    expect(data.deadline - Date.now() / 1000).toBeCloseTo(600, -1)

    expect(await store('api/order/canceladdorder', { order_id, is_end: '0' }, token)).toMatchObject({ errno: '0' })
    // The first call ended the window, so this one finds no deadline to end.
    expect((await store('api/order/canceladdorder', { order_id, is_end: '0' }, token)).errno).not.toBe('0')
  })
})

it('splits the saved addresses by what the store reaches', async () => {
  // This member has three saved addresses; store 2002 reaches one, and the other two must land in
  // `address_filter`.
  const { token } = chain.sessions.open({ member: chain.members.byMobile('13800000001') })
  const { data } = await send('store', 'api/address/all', { city: '', store_id: '2002' }, token)
  expect(data.address_list.map((one: { tag: string }) => one.tag)).toEqual(['爸妈家'])
  expect(data.address_filter).toHaveLength(2)
})

it('shows a shelf by the way of sale and by price, with what is sold out at the end', async () => {
  // Reduces each row to what is compared, with the promotion price taking precedence over the
  // retail price.
  const show = async (fields: object) => {
    const { data } = await send('store', 'api/store/categorygoods', { category_id: '15', store_id: '1001', delivery_type: Mode.Instant, ...fields })
    return data.list.map(({ business_type, is_lack, promotion_price, retail_price }: Record<string, number>) =>
      ({ business_type, is_lack, price: Number(promotion_price ?? retail_price) }))
  }
  const parcels = await show({ business_type: 4, sort_field: '2', sort_type: 1 })
  // Comparing Sets also catches an empty list, which a check of each row would let pass.
  expect(new Set(parcels.map((one: { business_type: number }) => one.business_type))).toEqual(new Set([4]))
  // Sorts a copy by `is_lack`, then by price, and expects the order to stay as it was. The sort is
  // stable, so rows that tie on both can't make it fail.
  expect(parcels).toEqual([...parcels].sort((one, other) => one.is_lack - other.is_lack || one.price - other.price))
  // This shelf has no goods to book ahead, so the first way of sale that it has is shown instead.
  expect(await show({ business_type: 2 })).toEqual(await show({ business_type: -1 }))
})
