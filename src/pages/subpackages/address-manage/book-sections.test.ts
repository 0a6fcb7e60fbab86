import type { AddressRecord } from '@/api/types'
import { expect, it } from 'vitest'
import { arrangeAddresses, groupByCity } from './book-sections'

function addressIn(city: string, address_id: string): AddressRecord {
  return { address_id, city, consignee: '', mobile: '', province: '', district: '', address: '' }
}

const near = addressIn('厦门市', 'near')
const far = addressIn('泉州市', 'far')
const none = { served: [], unserved: [], instant: [], nationwide: [] }
const view = { isSelecting: true, isSplit: false, isNationwide: false }

it.each([
  ['all in one list to who keeps the book', { ...none, served: [near], unserved: [far] }, { ...view, isSelecting: false }, ['near far']],
  ['only a chosen city', { ...none, served: [near], unserved: [far] }, { ...view, city: '泉州市' }, ['far']],
  ['last those out of reach', { ...none, served: [near], unserved: [far] }, view, ['near', '以下地址超出当前门店配送范围: far']],
  ['first those for parcels', { ...none, instant: [near], nationwide: [far] }, { ...view, isSplit: true }, ['far', '以下地址可选择: near']],
  ['first those that a rider reaches', { ...none, instant: [near], nationwide: [far] }, { ...view, isSplit: true, isNationwide: true }, ['near', '以下地址仅可: far']],
  ['a word when a rider reaches none', { ...none, nationwide: [far] }, { ...view, isSplit: true, isNationwide: true }, ['暂无支持: ', '以下地址仅可: far']],
])('shows %s', (_, lists, shown, expected) => {
  const sections = arrangeAddresses(lists, shown)
  expect(sections.map(({ notice, addresses }) =>
    (notice ? `${notice.before}: ` : '') + addresses.map(({ address_id }) => address_id).join(' '))).toEqual(expected)
})

it('groups by city in the order of the first addresses', () => {
  const nearToo = addressIn('厦门市', 'near too')
  expect(groupByCity([near, far, nearToo])).toEqual([{ city: '厦门市', addresses: [near, nearToo] }, { city: '泉州市', addresses: [far] }])
})
