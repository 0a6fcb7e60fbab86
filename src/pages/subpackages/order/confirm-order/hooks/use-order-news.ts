import type { MadeOrder } from '../stores/order-progress'
import type { ChangedLines } from '@/api/checkout'
import { storeToRefs } from 'pinia'
import { onUnmounted, watch } from 'vue'
import { OrderType } from '@/constants/order'
import { useAppEvent } from '@/hooks/page/use-app-event'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { isApp } from '@/platform/build'
import { loginByPlatform } from '@/store/login'
import { showOrderDetail } from '@/store/payment/routes'
import { getCustomer, GUEST } from '@/store/shopping-context'
import { tellOrder } from '@/store/tell-order'
import { closePages } from '@/utils/navigation'
import { ORDER_ACCOUNT_REFRESH } from '@/utils/order-events'
import { countPieces } from '../stores/settlement-groups'
import { useAccountHandler } from '../stores/use-account-handler'

/** By then the login page lies above, if one opens. */
const LOGIN_OPENING = 500

/** Keeps the proposal with what changes elsewhere while the page is open. */
export function useOrderNews(showChanges: (lines?: ChangedLines) => void) {
  const account = useAccountHandler()
  const { deliveryAddress, orderInfo } = storeToRefs(account)

  const renew = async (forced: boolean) => showChanges(await account.refresh({ forced }))

  const renewAll = () => void renew(true)
  useAppEvent(ORDER_ACCOUNT_REFRESH, renewAll)

  watch(() => deliveryAddress.value.id, () => renew(false))

  // Any new proposal may find less in stock, also one for a coupon or a bag, and the services say so only once.
  watch(orderInfo, (now, before) => {
    if (now?.tips_quantity_list?.length && before && countPieces(now) < countPieces(before))
      showChanges(now)
  })

  const { whenOnTop } = usePageMoves()
  // The order belongs to the cart of who has settled it.
  watch(getCustomer, async (_, owner) => {
    const made = await account.abandon()
    whenOnTop(async () => {
      const orderId = await nameOrder(made, owner)
      whenOnTop(() => leave(owner, orderId))
    }, { after: LOGIN_OPENING })
  }, { once: true })

  onUnmounted(async () => {
    const owner = getCustomer()
    const { findLost } = await account.abandon()
    if (findLost && await search(findLost, owner))
      tellOrder(owner)
  })
}

/** Gives no text where there is no order, and nothing where nobody can tell: the services tell only its owner. */
async function search(findLost: () => Promise<string>, owner: string) {
  if (getCustomer() === owner)
    return findLost().catch(console.error)
}

/** What was ordered must not be forgotten over a login that ended: the customer may pay it, or have paid. */
async function nameOrder({ orderId, findLost }: MadeOrder, owner: string) {
  // The phone app has opened its login page by itself.
  if ((orderId || findLost) && !isApp && getCustomer() === GUEST)
    await loginByPlatform().catch(console.error)
  return findLost ? search(findLost, owner) : orderId
}

async function leave(owner: string, orderId: string | void) {
  if (orderId !== '')
    tellOrder(owner, orderId ? undefined : '订单可能已创建')
  if (orderId && getCustomer() === owner)
    await showOrderDetail({ orderId, orderType: OrderType.INSTANT_DELIVERY })
  else
    await closePages()
}
