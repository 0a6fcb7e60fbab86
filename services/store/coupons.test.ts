import type { Member } from '../data/members'
import { afterAll, expect, it } from 'vitest'
import { TransferStatus } from '../../src/constants/coupons'
import { cancelOrder, newOrder, secondsOf } from '../data/orders'
import { startServices } from '../server'

const services = await startServices()
const { chain } = services
const [friend, stranger, holder] = chain.members.all
afterAll(services.stop)

async function post(member: Member, path: string, body: object) {
  const { token } = chain.sessions.open({ member })
  const response = await fetch(`${services.url}/services/store/${path}`, { method: 'POST', body: JSON.stringify(body), headers: { authorization: `Bearer ${token}` } })
  return response.json()
}

async function namesOf(member: Member, status: string) {
  const { data } = await post(member, 'api/coupon/couponloglist/', { page: 1, count: 50, status })
  return data.map(({ name, num }: { name: string, num: number }) => `${name} ${num}`)
}

it('lists what an order took among the used coupons, until the order is cancelled', async () => {
  const claim = { store_id: '1001', coupon_id: '3102' }
  await post(friend, 'api/couponcollectioncenter/sendcoupon', claim)
  await post(friend, 'api/couponcollectioncenter/sendcoupon', claim)
  expect((await post(friend, 'api/couponcollectioncenter/sendcoupon', claim)).errmsg).toBe('您已达到领取上限')
  expect(await namesOf(friend, '1')).toEqual(['乳品烘焙满减券 2'])

  const order = newOrder({ created: secondsOf(new Date()), storeId: '1001', taken: { coupons: friend.coupons.splice(0, 1), cards: new Map(), points: 0, tastes: 0 } })
  friend.orders.push(order)
  expect([await namesOf(friend, '1'), await namesOf(friend, '2')]).toEqual([['乳品烘焙满减券 1'], ['乳品烘焙满减券 1']])
  cancelOrder(friend, order, chain)
  expect([await namesOf(friend, '1'), await namesOf(friend, '2')]).toEqual([['乳品烘焙满减券 2'], []])
})

it('gives a coupon to the first friend who claims it', async () => {
  const coupon = holder.coupons.find(({ isTransferable }) => isTransferable)!
  const { data: { share_token } } = await post(holder, 'api/coupon/share', { coupon_id: coupon.coupon_id })
  const claims = []
  for (const member of [holder, friend, stranger, friend])
    claims.push((await post(member, 'api/coupon/receive', { share_token })).errno)
  expect(claims).toEqual(['1', '0', '1', '1'])
  expect([holder, friend, stranger].map(({ coupons }) => coupons.some(({ coupon_id }) => coupon_id === coupon.coupon_id))).toEqual([false, true, false])
})

it('has an offered coupon in every state', async () => {
  const states = Object.values(TransferStatus).filter(status => typeof status === 'number')
  for (const status of states) {
    const { data } = await post(friend, 'api/coupon/getinfobytoken', { share_token: `GIFT${status}` })
    expect(data.transfer_info).toEqual({ status })
  }
})
