import { queueToast } from '@/constants/common'
import { useUserStore } from './modules/user'
import { getCustomer } from './shopping-context'

/** For who has left before their order was there, and sees nothing else of it. Another member hears nothing. */
export function tellOrder(owner: string, words = '订单已创建') {
  if (!useUserStore().isMember)
    queueToast(`${words}，请登录后查看`)
  else if (getCustomer() === owner)
    queueToast(words)
}
