import { afterAll, afterEach, expect, it } from 'vitest'
import { startServices } from '../server'

const services = await startServices()
const { chain } = services
const start = chain.clock.now()
const [buyer, friend, , stranger] = chain.members.all
const tokens = new Map([buyer, friend, stranger].map(member => [member, chain.sessions.open({ member }).token]))

afterEach(() => void (chain.clock.now = () => start))
afterAll(services.stop)

async function post(path: string, body: object, member = buyer) {
  const response = await fetch(`${services.url}/services/${path}`, { method: 'POST', body: JSON.stringify(body), headers: { authorization: `Bearer ${tokens.get(member)}` } })
  return response.json()
}

const waitHours = (hours: number) => void (chain.clock.now = () => new Date(start.getTime() + hours * 3_600_000))
const order = async (goods_id: string, quantity: number) => post('card/api/order/add', { company_id: '1000001', list: [{ goods_id, quantity }] })

async function buy(goods_id: string, quantity = 1) {
  const { order_id } = (await order(goods_id, quantity)).data
  const { out_trade_no } = (await post('card/api/order/newpay', { order_id, currency: '73' })).data
  await post('store/api/bank/notify', { out_trade_no })
  const cards: { card_id: string }[] = (await post('card/api/card/list', { status: '1', page: 1, count: 10, notBoundTab: 4 })).data
  return cards.map(({ card_id }) => card_id)
}

it('puts each paid card into the pack, with the gift of a large order', async () => {
  expect(await buy('8802', 3)).toHaveLength(4)
  expect(buyer.cards.slice(-2).map(({ balance, isGift }) => [balance, isGift])).toEqual([[200, false], [10, true]])
})

it('sells no more cards than there are, until an order is given up', async () => {
  const { order_id } = (await order('8805', 2)).data
  expect((await order('8805', 1)).errno).toBe('1')
  await post('card/api/order/cancel', { order_id })
  expect((await order('8805', 1)).errno).toBe('0')
})

it('has one owner for a card that is given away', async () => {
  const [card_id] = await buy('8801')
  const own = buyer.cards.at(-1)!
  const send = async () => (await post('card/api/card/send', { card_id, blessings: '' })).data
  const token = await send()
  expect(await send()).toBe(token)
  expect((await post('store/api/card/detail', { card_id: own.bind_id })).data.qrcode).toBe('')

  // An offered card can't pay, but its giver can't delete it either, because it may come back.
  const { data: listed } = await post('user-centre/api/cardVoucher/lists', {})
  expect(listed.find(({ bind_id }: { bind_id: string }) => bind_id === own.bind_id)).toMatchObject({ error: '赠送中', type: '2' })
  expect((await post('user-centre/api/card/delcard', { card_id: own.bind_id })).errno).toBe('1')
  expect(buyer.cards).toContain(own)

  const take = async (member: typeof buyer) => (await post('card/api/card/receive', { original_uid: buyer.uid, send_token: token }, member)).errno
  expect([await take(buyer), await take(friend), await take(stranger), await take(friend)]).toEqual(['1', '0', '1', '1'])
  expect([buyer, friend, stranger].map(({ cards }) => cards.includes(own))).toEqual([false, true, false])
  expect((await post('card/api/card/withdraw', { card_id })).errno).toBe('1')
})

it('gives a card back that nobody has taken in a day', async () => {
  const [card_id] = await buy('8801')
  const send_token = (await post('card/api/card/send', { card_id, blessings: '' })).data
  waitHours(25)
  expect((await post('card/api/card/receive', { original_uid: buyer.uid, send_token }, friend)).errno).toBe('1')
  expect((await post('card/api/card/send', { card_id, blessings: '' })).data).not.toBe(send_token)
})
