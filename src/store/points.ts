import type { PointsItem } from '@/api/points-shop'
import type { Numeric } from '@/utils/numeric'
import { stillWanted } from '@/utils/late-answers'
import { isSameId, toNumber } from '@/utils/numeric'
import { queryClient } from '@/utils/query-client'
import { useDeliveryStore } from './modules/delivery'
import { useStoreStore } from './modules/store'
import { useUserStore } from './modules/user'
import { getCustomer } from './shopping-context'

/** The fields that identify an item of the points shop in requests. */
export function describePointsItem(items_id: Numeric) {
  return { store_id: useStoreStore().storeId, delivery_type: useDeliveryStore().deliveryType, items_id }
}

/** Sends an exchange or its cancellation, and returns whether it worked. Ignores the answer for a former customer. */
export async function sendExchange(call: () => Promise<unknown>, onFailure: (failure: unknown) => unknown) {
  const isSameCustomer = stillWanted(getCustomer)
  try {
    await call()
    return isSameCustomer()
  }
  catch (failure) {
    console.error(failure)
    if (isSameCustomer())
      await onFailure(failure)
    return false
  }
}

/** Adds `difference` to the customer's points, so that the app shows the new number at once, without a request. */
export function changePoints(difference: number) {
  const { userInfo, updateScore } = useUserStore()
  updateScore(toNumber(userInfo?.score) + difference)
}

interface PointsRows {
  goods_list: PointsItem[]
  coupon_list?: PointsItem[]
  user_total?: Numeric
}

interface PointsPage { score_activity_items?: PointsItem }

/** Counts one exchanged piece more or less in all cached answers of the points shop, until they load again. */
export function countExchange(id: Numeric, change: 1 | -1) {
  const count = (held: Numeric) => Math.max(toNumber(held) + change, 0)
  const countItem = (item: PointsItem) => isSameId(item.items_id, id)
    ? { ...item, user_num: count(item.user_num ?? item.exchange_num), exchange_num: count(item.exchange_num ?? item.user_num) }
    : item
  const countRows = <Rows extends PointsRows>(rows?: Rows | null) => rows && {
    ...rows,
    goods_list: rows.goods_list.map(countItem),
    ...(rows.coupon_list && { coupon_list: rows.coupon_list.map(countItem) }),
    ...(rows.user_total !== undefined && { user_total: count(rows.user_total) }),
  }
  for (const name of ['/api/scoreactivity/list', '/api/scoreactivity/myexchange'])
    queryClient.setQueriesData<PointsRows | null>({ queryKey: [name] }, countRows)
  queryClient.setQueriesData<PointsPage | null>({ queryKey: ['/api/scoreactivity/detail'] }, page =>
    page?.score_activity_items ? { ...page, score_activity_items: countItem(page.score_activity_items) } : page)
}
