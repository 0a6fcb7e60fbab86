/*
 * Maps icon paths to functions that draw them, with one helper for the square icons of payment
 * ways and one for the round icons of results.
 */
import { sign, svg } from './draw'

function badge(name: string, colour: string) {
  return () =>
    svg(88, 88, `<rect x="4" y="4" width="80" height="80" rx="20" fill="${colour}"/>${sign(name, 44, 44, 52, '#fff')}`)
}

/**
 * The default size fits the inner disc, which is 156 across. The warning passes 190, so its sign
 * reaches beyond that disc into the pale ring.
 */
function seal(name: string, colour: string, size = 110) {
  return () =>
    svg(200, 200, `<circle cx="100" cy="100" r="96" fill="#fff" opacity=".25"/><circle cx="100" cy="100" r="78" fill="#fff"/>${sign(name, 100, 100, size, colour)}`)
}

/** Icons for the ways to pay, and for the result of a payment. */
export const PAYMENT_PICTURES: Record<string, () => string> = {
  'qorapp/icons/pay/alipay.png': badge('alipay-fill', '#1677FF'),
  'qorapp/icons/pay/wechat.png': badge('wechat-pay-fill', '#07C160'),
  'qorapp/icons/pay/cashier.png': badge('computer-fill', '#005A46'),
  'qorapp/icons/pay/bank.png': badge('bank-card-fill', '#D80C18'),
  'qorapp/icons/pay-success.png': seal('check-fill', '#005A46'),
  'qorapp/icons/pay-fail.png': seal('close-fill', '#D80C18'),
  'qorapp/icons/warning.png': seal('warning-fill', '#E8590C', 190),
}
