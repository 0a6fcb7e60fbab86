/*
 * Tests the home's calls over HTTP against one set of services, which all tests share and which
 * stops after the last.
 */
import { afterAll, expect, it } from 'vitest'
import { startServices } from '../server'

const services = await startServices()
afterAll(() => services.stop())

/**
 * Opens a session directly in the chain for a known member. Without one, the request has no
 * authorization and counts as a guest's.
 */
async function send<T>(path: string, body: object, memberId?: number): Promise<T> {
  const member = services.chain.members.all.find(one => one.member_id === memberId)
  const headers: HeadersInit = member ? { authorization: `Bearer ${services.chain.sessions.open({ member }).token}` } : {}
  const response = await fetch(`${services.url}/services/store/${path}`, { method: 'POST', body: JSON.stringify(body), headers })
  return (await response.json()).data
}

const PLACE = { longitude: 118.189563, latitude: 24.475241 }

it('shows pictures that exist, for every advert of the home and its recommendations', async () => {
  const home = await send<{ topic_category: object[] }>('apiv2/index/getdata', { ...PLACE, store_id: '1002', delivery_type: 2, is_position: 0 })
  const cards = await Promise.all(home.topic_category.map(tab => send('api/store/getindexcategory', { ...tab, store_id: '1002', delivery_type: 2 }, 10001)))
  // Searching the serialised answers finds pictures at any depth, and the set fetches each only
  // once.
  const pictures = new Set(JSON.stringify([home, cards]).match(/http[^"]+\.png/g))

  // Without this, answers with no pictures at all would pass the check below.
  expect(pictures.size).toBeGreaterThan(100)
  // Pictures that load become empty arrays, which `flat` removes, so a failure lists just the
  // missing URLs.
  const missing = await Promise.all([...pictures].map(async url => (await fetch(url)).ok ? [] : url))
  expect(missing.flat()).toEqual([])
})

// The empty `store_id` makes the place decide the store. Address "0" means a position that isn't
// saved.
it.each([
  ['a place that nobody saved', 1, 10001, PLACE, '0'],
  ['a saved address near the phone', 1, 10001, { longitude: 118.1842, latitude: 24.4841 }, '100011'],
  ['the first address of who is not located', 0, 10001, PLACE, '100011'],
  ['the place itself for a guest', 0, undefined, PLACE, '0'],
])('delivers to %s', async (_, is_position, member, place, address_id) => {
  const home = await send('apiv2/index/getdata', { ...place, store_id: '', delivery_type: 0, is_position }, member)
  expect(home).toMatchObject({ address: { address_id }, store: { store_id: '1001', service_type: 2 } })
})
