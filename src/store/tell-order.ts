import { queueToast } from '@/constants/common'
import { getCustomer, GUEST } from './shopping-context'

/** For who has left before their order was there, and sees nothing else of it. Another member hears nothing. */
export function tellOrder(owner: string, words = '订单已创建') {
  const customer = getCustomer()
  if ([owner, GUEST].includes(customer))
    queueToast(customer === GUEST ? `${words}，请登录后查看` : words)
}
