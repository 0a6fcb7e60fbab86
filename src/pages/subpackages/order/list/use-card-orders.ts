import type { CardOrderListItem } from '@/api/order-records'
import { computed } from 'vue'
import { getCardOrderList } from '@/api/gift-cards'
import { onReturn } from '@/hooks/page/use-page-shown'
import { usePayCountdowns } from '@/hooks/payment/use-pay-countdowns'
import { cancelUnpaidCardOrder } from '@/store/unpaid-order'
import { describeCardOrder } from './card-orders'
import { useOrderQuery } from './use-order-query'

interface Settings {
  getStatus: () => string
  getKeyword: () => string | undefined
  tellUnpaid: (hasUnpaid: boolean) => void
}

/** The customer's orders of gift cards, with the time that is left to pay them. */
export function useCardOrders({ getStatus, getKeyword, tellUnpaid }: Settings) {
  const queryKey = computed(() => ['card-order-list', getStatus(), getKeyword() ?? ''])
  const { list, orders, isMember, hasUnpaid, refresh } = useOrderQuery<CardOrderListItem>({
    queryKey,
    fetchPage: async (page, count, options) => ({
      list: await getCardOrderList({ page, count, status: Number(getStatus()), keyword: getKeyword() }, options),
    }),
    getFilter: getStatus,
    tellUnpaid,
  })
  const rows = computed(() => orders.value.map(describeCardOrder))

  /** The list's first page, as loaded before the customer last went to another page, perhaps to pay. */
  let formerPage: unknown
  onReturn(() => formerPage = list.pages.value[0])

  const countdowns = usePayCountdowns({
    getOrders: () => rows.value.filter(({ isUnpaid, created }) => isUnpaid && created).map(({ id, created }) => ({ order_id: id, created })),
    async cancel({ order_id }) {
      // Not with an old list: the order may be paid by now, and the request can't tell the card service to spare it.
      if (list.pages.value[0] !== formerPage)
        return cancelUnpaidCardOrder(order_id)
      refresh()
    },
    onCanceled: refresh,
  })

  return { queryKey, list, rows, countdowns, isMember, hasUnpaid, refresh }
}
