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

/** The time after which the login page has opened, if one does, in ms. */
const LOGIN_OPENING = 500

/**
 * Keeps the proposal up to date with what changes elsewhere while the page is open. A customer who leaves or is logged
 * out is told of an order that they may not know of.
 */
export function useOrderNews(showChanges: (lines?: ChangedLines) => void) {
  const account = useAccountHandler()
  const { deliveryAddress, orderInfo } = storeToRefs(account)

  const renew = async (forced: boolean) => showChanges(await account.refresh({ forced }))

  const renewAll = () => void renew(true)
  useAppEvent(ORDER_ACCOUNT_REFRESH, renewAll)

  watch(() => deliveryAddress.value.id, () => renew(false))

  // Any new proposal may find less in stock, even if only a coupon was chosen, and the services say so only once.
  watch(orderInfo, (now, before) => {
    if (now?.tips_quantity_list?.length && before && countPieces(now) < countPieces(before))
      showChanges(now)
  })

  const { whenOnTop } = usePageMoves()
  // When the login changes, the page closes, because the order comes from the former customer's cart.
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

/**
 * Looks for an order whose answer got lost. Returns its id, an empty text if there is none, or nothing if that can't be
 * found out: the services tell only the customer who made it.
 */
async function search(findLost: () => Promise<string>, owner: string) {
  if (getCustomer() === owner)
    return findLost().catch(console.error)
}

/**
 * Returns the order that was made before the login ended, in the same way as `search`. The customer must learn of it,
 * because they may still want to pay it, or have already paid.
 */
async function nameOrder({ orderId, findLost }: MadeOrder, owner: string) {
  // Only in the mini program, because the phone app has already opened its login page.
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
