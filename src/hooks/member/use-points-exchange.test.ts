import type { Fault } from '../../../services/server'
import type { PointsItem } from '@/api/points-shop'
import type { Question } from '@/components/base/ask-dialog'
import { beforeEach, expect, it, vi } from 'vitest'
import { createHost, enterStore, fire, mountHook, openServices, passTime } from '../../../tests/host'

const services = await openServices()
const member = services.chain.members.byMobile('13800000001')!
const EXCHANGE = 'api/scoreactivity/exchange'
const CANCEL = 'api/scoreactivity/cancelexchange'
const [GOODS, COUPON, CODE] = [1, 2, 3]

beforeEach(() => {
  member.cart.splice(0)
  member.score = 1280
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
})

type Place = Parameters<typeof import('./use-points-exchange')['usePointsExchange']>[0]

/** Opens a place of the points shop, with tissues for 300 points. */
async function openPlace(place: Place, fields: Partial<PointsItem> = {}) {
  const host = createHost({ services, page: 'pages/index/index' })
  const { usePointsExchange } = await import('./use-points-exchange')
  const questions: Question[] = []
  const told: (number | 'all anew')[] = []
  const { OWN_RECORDS_RENEWAL } = await import('@/utils/query-client')
  uni.$on(OWN_RECORDS_RENEWAL, () => told.push('all anew'))
  const { result } = await mountHook(() => usePointsExchange(place, {
    ask: question => questions.push(question),
    onChange: (_, change) => told.push(change),
  }))
  const item: PointsItem = { items_id: '3101', score_num: '300', other_price: '0.00', is_lack: 0, user_num: 0, ...fields }
  await enterStore(services, undefined, member)
  const { useUserStore } = await import('@/store/modules/user')
  const { useCartStore } = await import('@/store/modules/cart')
  const user = useUserStore()
  user.updateUserInfo({ id: String(member.member_id), username: '', mobile: '', score: member.score, avatar: '' })
  await passTime(600)
  services.received.length = 0

  /** Taps "确认" so many times. */
  async function confirm(taps = 1) {
    const question = questions.at(-1)
    for (let tap = 0; tap < taps; tap++)
      question?.onConfirm?.()
    await passTime(600)
  }
  const toasts = () => host.ui.toasts.map(({ title }) => title.replaceAll('\n', ''))
  return { ...result, item, questions, told, user, cart: useCartStore(), confirm, toasts, opened: host.pages.opened }
}

it('takes goods for points and gives them back, once for two taps', async () => {
  const { exchange, cancel, item, told, user, cart, confirm, toasts } = await openPlace('levels')
  const state = () => [user.userInfo?.score, member.score, cart.num, member.cart.length]
  exchange(item)
  await confirm(2)
  expect([state(), toasts()]).toEqual([[980, 980, 1, 1], ['兑换成功，请到购物车结算']])
  exchange({ ...item, user_num: '1' })
  await confirm()
  expect([state(), member.cart[0].num]).toEqual([[680, 680, 1, 1], 2])

  cancel({ ...item, user_num: 2 })
  await confirm(2)
  expect(state()).toEqual([980, 980, 1, 1])
  cancel({ ...item, user_num: 1 })
  await confirm()
  expect([state(), told]).toEqual([[1280, 1280, 0, 0], [1, 1, -1, -1]])
  cancel(item)
  await confirm()
  expect(services.callsTo(CANCEL)).toHaveLength(2)
})

const [DETAIL_CASH, CASH] = ['，同时需在结算时支付¥9.9，', '同时需在结算时支付¥9.9，']

it.each<[Place, type: number, price: string, title: string, content: string]>([
  ['levels', GOODS, '0', '提示', '兑换后将扣除300积分确认兑换吗?'],
  ['shop', GOODS, '9.9', '提示', `兑换后将扣除300积分${CASH}确认兑换吗?`],
  ['benefits', GOODS, '9.9', '提示', `兑换后将扣除300积分${CASH}确认兑换吗?`],
  ['exchanged', GOODS, '9.9', '提示', `确认使用300积分${CASH}兑换吗?`],
  ['detail', GOODS, '0.00', '提示', '兑换后将扣除300积分，确认兑换吗?'],
  ['detail', GOODS, '9.9', '提示', `兑换后将扣除300积分${DETAIL_CASH}确认兑换吗?`],
  ['exchanged', COUPON, '0', '提示', '优惠券兑换成功后，将不可进行退回，是否确认兑换?'],
  ['levels', CODE, '0', '提示', '兑换成功后，不可进行取消兑换，是否确认使用300积分兑换吗？'],
  ['detail', CODE, '0', '确认使用300积分兑换吗？', '兑换成功后，不可进行取消兑换，是否确认兑换?'],
])('%s asks about an exchange of kind %i and ¥%s', async (place, type, other_price, title, content) => {
  const { exchange, item, questions } = await openPlace(place, { other_price })
  exchange(item, type)
  expect(questions).toMatchObject([{ title, content }])
})

it.each([
  ['exchange', EXCHANGE, '兑换中，请稍等...'],
  ['cancel', CANCEL, '取消中，请稍等...'],
] as const)('says that another %s is still under way', async (move, path, told) => {
  const { item, questions, confirm, toasts, ...moves } = await openPlace('levels', { user_num: 1 })
  services.fail('store', path, { kind: 'hang' })
  moves[move](item)
  await confirm()
  moves[move]({ ...item, items_id: '3102' })
  await passTime(0)
  expect([questions.length, toasts()]).toEqual([1, [told]])
})

it('counts no coupon in the cart', async () => {
  const { exchange, item, cart, confirm, toasts, user } = await openPlace('exchanged')
  services.fail('store', EXCHANGE, { kind: 'answer', data: null })
  exchange(item, COUPON)
  await confirm()
  expect([cart.num, user.userInfo?.score, toasts()]).toEqual([0, 980, ['兑换成功，请到【我的优惠券】查看']])
})

it.each<[Place, errno: string, toasts: string[], question?: string]>([
  ['levels', '260518', [], '去升级'],
  ['levels', '1', ['不行']],
  ['benefits', '260518', [], '去升级'],
  ['benefits', '1', [], '知道了'],
  ['detail', '260518', ['不行']],
  ['shop', '1', ['不行', '不行']],
])('%s tells of refusal %s', async (place, errno, toasts, confirmTxt) => {
  const app = await openPlace(place)
  services.fail('store', EXCHANGE, { kind: 'refusal', errno, errmsg: '不行' })
  app.exchange(app.item)
  await app.confirm()
  expect([app.toasts(), app.told, app.user.userInfo?.score]).toEqual([toasts, ['all anew'], 1280])
  expect(app.questions.slice(1)).toMatchObject(confirmTxt ? [{ title: '无法兑换', content: '不行', confirmTxt }] : [])
})

it.each<[Place, fault: Fault, told: string]>([
  ['levels', { kind: 'status', status: 500 }, '出错啦，请稍后再试TnT'],
  ['levels', { kind: 'html' }, '出错啦，请稍后再试TnT'],
  ['benefits', { kind: 'status', status: 500 }, '出错啦，请稍后再试TnT'],
  ['shop', { kind: 'status', status: 500 }, '服务器内部错误'],
  ['shop', { kind: 'html' }, '请求失败'],
])('%s tells of a service that breaks, once: %o', async (place, fault, told) => {
  const app = await openPlace(place)
  services.fail('store', EXCHANGE, fault)
  app.exchange(app.item)
  await app.confirm()
  expect([...app.toasts(), ...app.questions.slice(1).map(({ content }) => content)]).toEqual([told])
})

it.each<Place>(['levels', 'detail'])('%s says that an answer was lost, and has all loaded anew', async (place) => {
  const { exchange, item, told, confirm, toasts } = await openPlace(place)
  services.fail('store', EXCHANGE, { kind: 'cut' })
  exchange(item)
  await confirm()
  expect([told, toasts(), services.callsTo('api/cart/goodsnum').length]).toEqual([['all anew'], ['网络连接失败，请检查网络设置'], 1])
})

it('shows goods in the cart that were taken though the answer was lost', async () => {
  const { exchange, item, told, cart, confirm } = await openPlace('levels')
  services.fail('store', EXCHANGE, { kind: 'lost' })
  exchange(item)
  await confirm(2)
  expect([told, services.callsTo(EXCHANGE).length, member.score, cart.num, member.cart.length]).toEqual([['all anew'], 1, 980, 1, 1])
})

it('shows no goods in the cart that were given back though the answer was lost', async () => {
  const { exchange, cancel, item, told, cart, confirm } = await openPlace('levels')
  exchange(item)
  await confirm()
  services.fail('store', CANCEL, { kind: 'lost' })
  cancel({ ...item, user_num: 1 })
  await confirm(2)
  expect([told, services.callsTo(CANCEL).length, member.score, cart.num, member.cart.length]).toEqual([[1, 'all anew'], 1, 1280, 0, 0])
})

it('counts an exchange that is answered while the app is in the background', async () => {
  const { exchange, item, told, user, cart, confirm } = await openPlace('levels')
  exchange(item)
  const answered = confirm()
  await fire('hide')
  await answered
  await fire('show')
  await passTime(600)
  expect([told, user.userInfo?.score, member.score, cart.num, member.cart.length]).toEqual([[1], 980, 980, 1, 1])
})

it('gives a late answer to nobody else', async () => {
  const { exchange, item, told, confirm, toasts, user } = await openPlace('shop')
  services.fail('store', EXCHANGE, { kind: 'answer', data: null, meanwhile: () => user.updateUserInfo({ id: '9', username: '', mobile: '', score: 50, avatar: '' }) })
  exchange(item)
  await confirm()
  expect([user.userInfo?.score, told, toasts()]).toEqual([50, [], []])
})

it('asks nothing about what the store lacks', async () => {
  const { exchange, item, questions, toasts } = await openPlace('exchanged', { is_lack: '2' })
  exchange(item)
  await passTime(0)
  expect([questions, toasts()]).toEqual([[], ['库存不足，无法兑换~']])
})
