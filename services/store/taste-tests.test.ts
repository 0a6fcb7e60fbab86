import { afterAll, expect, it } from 'vitest'
import { startServices } from '../server'

const services = await startServices()
const { chain } = services
afterAll(services.stop)

it('pays for the words about a portion once, when they have been read', async () => {
  const [member] = chain.members.all
  const { token } = chain.sessions.open({ member })
  const ask = async (path: string, body: object) => {
    const response = await fetch(`${services.url}/services/store/${path}`, { method: 'POST', body: JSON.stringify(body), headers: { authorization: `Bearer ${token}` } })
    return (await response.json()).data
  }
  const tests = (type: string) => ask('api/tryactivity/mytrylist', { type, page: 1, count: 10 })
  const [waiting] = (await tests('wait_evaluation')).list
  const { confirm } = (await tests('all')).type_totals
  const before = member.balances[0].balance

  await ask('api/evaluation/add', { order_id: waiting.order_id, is_anonymity: '0', goods_evaluation: [{ goods_id: '161021', is_try_activity_goods: 1, content: '好吃', pic_url: [], pre_evaluation: [] }] })
  expect((await tests('all')).type_totals).toMatchObject({ wait_evaluation: 0, confirm: confirm + 1 })
  expect(member.balances[0].balance).toBe(before)

  const { now } = chain.clock
  chain.clock.now = () => new Date(now().getTime() + 600_000)
  expect((await tests('all')).type_totals).toMatchObject({ confirm })
  await tests('all')
  expect(member.balances[0].balance - before).toBeCloseTo(Number(waiting.real_amount))
})
