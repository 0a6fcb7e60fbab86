import { queueToast } from '@/constants/common'
import { useUserStore } from './modules/user'
import { getCustomer } from './shopping-context'

/**
 * Tells a customer who has left the page too early that their order was made, because nothing else shows it to them.
 * Another member is told nothing.
 */
export function tellOrder(owner: string, words = '订单已创建') {
  if (!useUserStore().isMember)
    queueToast(`${words}，请登录后查看`)
  else if (getCustomer() === owner)
    queueToast(words)
}
