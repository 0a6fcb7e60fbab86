import type { CartBill, CartData, CartLine, CartSectionFee } from './cart-data'
import { isSet, toNumber } from '@/utils/numeric'
import { listOf, withLists } from '@/utils/request/answer'

/** Gives a cart from the services a uniform shape. They write what is empty in many ways, and counts also as text. */
export function readCart(cart: CartData): CartData {
  const { store, hour, book, nationwide, lack_list } = cart
  const readBills = (bills: CartBill[]) =>
    listOf(bills).map(bill => ({ ...withLists(bill, 'list', 'exchange_sale', 'free_sale'), promotion_bill: bill.promotion_bill ?? {} }))
  // Turns a text such as "0.00" into 0, because the cart page would show it as an amount that is still missing.
  const readFee = ({ diff_delivery_amount: missing }: CartSectionFee) => ({ diff_delivery_amount: isSet(missing) ? missing : 0 })
  return mapLines({
    ...cart,
    store: { ...store },
    hour: hour && Array.isArray(hour.bill)
      ? { ...hour, ...readFee(hour), bill: readBills(hour.bill), full_court: hour.full_court && withLists(hour.full_court, 'exchange_sale', 'list') }
      : undefined,
    book: listOf(book).map(group => ({ ...group, bill: readBills(group.bill) })),
    nationwide: nationwide && Array.isArray(nationwide.list) ? { ...nationwide, ...readFee(nationwide) } : undefined,
    lack_list: listOf(lack_list),
  }, line => typeof line.cart_num === 'number' ? line : { ...line, cart_num: toNumber(line.cart_num) })
}

/** Returns the cart with each line replaced by what `change` returns, except the `exchange_sale` lines of its bills. */
export function mapLines(cart: CartData, change: (line: CartLine) => CartLine): CartData {
  const { hour, book, nationwide, lack_list } = cart
  const mapBills = (bills: CartBill[]) => bills.map(bill => ({ ...bill, list: bill.list.map(change), free_sale: bill.free_sale.map(change) }))
  return {
    ...cart,
    hour: hour && {
      ...hour,
      bill: mapBills(hour.bill),
      full_court: hour.full_court && { ...hour.full_court, exchange_sale: hour.full_court.exchange_sale.map(change) },
    },
    book: book.map(group => ({ ...group, bill: mapBills(group.bill) })),
    nationwide: nationwide && { ...nationwide, list: nationwide.list.map(change) },
    lack_list: lack_list.map(change),
  }
}
