import { expect, it } from 'vitest'
import { OrderListTab } from '@/constants/order'
import { listOrderEntries } from './order-entries'

const LIST = '/pages/subpackages/order/order-list'

it('opens the list that the counted orders stand in', () => {
  const counters = { pending_payment_num: 1, pending_payment_tab: OrderListTab.BOOK, to_be_received_num: 120, to_be_received_tab: OrderListTab.NATIONWIDE }
  const open = (entries: ReturnType<typeof listOrderEntries>) => entries.map(({ page }) => page)
  expect(open(listOrderEntries(counters))).toEqual([
    `${LIST}?orderStatus=nopay&orderType=2`,
    `${LIST}?orderStatus=wait_ship&orderType=8`,
    '/pages/subpackages/evaluation/index',
    '/pages/subpackages/after-sales-service/index',
    `${LIST}?orderStatus=0&orderType=1`,
  ])
  expect(open(listOrderEntries())[0]).toBe(`${LIST}?orderStatus=nopay&orderType=1`)
})
