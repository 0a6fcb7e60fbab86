import type { Numeric } from '@/utils/numeric'
import { isApp } from '@/platform/build'
import { pageUrl } from '@/utils/page-options'
import { API_SERVICES } from '@/utils/request/services'
import { useUserStore } from '../modules/user'

const BANK_CURRENCY = 66

/** The page on which the customer pays an order with the bank. */
export function bankPageOf(orderId: string, orderType: Numeric) {
  const url = pageUrl(`${API_SERVICES.default.baseURL}api/bank/pay`, {
    order_type: Number(orderType),
    order_id: orderId,
    uid: useUserStore().userInfo?.uid ?? '',
    currency: BANK_CURRENCY,
    pay_channel: 'new_wxmini',
  })
  // The phone app names both channels.
  return pageUrl('/pages/common/zhaos-pay', { url: isApp ? `${url}&pay_channel=app` : url })
}
