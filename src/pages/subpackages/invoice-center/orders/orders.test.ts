import type { InvoiceOrder } from '@/api/invoice'
import { expect, it } from 'vitest'
import { shallowRef } from 'vue'
import { groupByMonth } from './group-by-month'
import { describeCompanyChange, groupBySeller } from './sellers'
import { useFoldingTip } from './use-folding-tip'
import { useOrderSelection } from './use-order-selection'

function order(order_id: number, more: Partial<InvoiceOrder> = {}): InvoiceOrder {
  return { order_id, order_type: 1, business_type: 1, month: '1月', store_name: '会展店', created_time: '', goods_count: 1, real_amount: '10.00', ...more }
}

it('expects an invoice from each seller, where no name is a seller too', () => {
  const groups = groupBySeller([
    order(1, { account_company_id: 7, account_company_name: '甲', real_amount: '0.1' }),
    order(2, { store_name: ' ' }),
    order(3, { account_company_id: '7', store_name: '莲花店 ', real_amount: '0.2' }),
    order(4, { account_company_id: '', real_amount: null }),
  ])
  expect(groups).toEqual([
    { account_company_id: '7', account_company_name: '甲', store_labels: ['会展店', '莲花店'], invoice_amount: 0.3 },
    { account_company_id: '', account_company_name: '', store_labels: ['会展店'], invoice_amount: 10 },
  ])
})

it('names each store once that was handed over', () => {
  const changed = { account_company_change_time: '1700000000' }
  expect(describeCompanyChange([order(1, changed), order(2, changed), order(3, { ...changed, store_name: '莲花店' }), order(4, { store_name: '海沧店' })]))
    .toBe('注意：会展店、莲花店因经营主体变更，变更前后的订单分属不同公司，需要分开开票')
  expect(describeCompanyChange([order(1, { account_company_change_time: 0 })])).toBe('')
})

it('keeps a month that came with two pages together', () => {
  const rows = groupByMonth([order(1), order(2, { month: '12月' }), order(3)])
  expect(rows.map(({ order, heading, isLast }) => [order.order_id, heading, isLast])).toEqual([[1, '1月', false], [3, undefined, true], [2, '12月', true]])
})

it('applies for nothing that the list no longer holds', () => {
  const orders = shallowRef([order(1, { real_amount: '0.1' }), order(2, { real_amount: 0.2 })])
  const { selected, totalAmount, isAllSelected, toggle, toggleAll } = useOrderSelection(orders)
  const ids = () => selected.value.map(({ order_id }) => order_id)
  toggle(orders.value[1])
  toggle(orders.value[0])
  expect([ids(), totalAmount.value, isAllSelected.value]).toEqual([[2, 1], 0.3, true])

  // Another page loads: "select all" stays ticked until the next tap, which ticks the new orders too.
  orders.value = [...orders.value, order(3)]
  expect(isAllSelected.value).toBe(true)
  toggleAll()
  expect(ids()).toEqual([1, 2, 3])

  orders.value = [order(3), order(4)]
  expect([ids(), totalAmount.value]).toEqual([[3], 10])
  toggle(orders.value[0])
  expect(ids()).toEqual([])
})

it('hides the tip from who scrolls down, and brings it back at the top', () => {
  const { isFolded, follow } = useFoldingTip([])
  const shown = [8, 60, 55, 300, 200, 40].map((position) => {
    follow({ scrollTop: position, scrollHeight: 3000 })
    return !isFolded.value
  })
  expect(shown).toEqual([true, false, false, false, false, true])

  // Without the tip, this list would fit on the screen and jump back to its top.
  follow({ scrollTop: 70, scrollHeight: 600 })
  expect(isFolded.value).toBe(false)
})
