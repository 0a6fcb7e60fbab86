import type { QueryFunctionContext } from '@tanstack/vue-query'
import type { MaybeRefOrGetter } from 'vue'
import type { PaymentMethodRecord } from '@/api/payment'
import type { Numeric } from '@/utils/numeric'
import { useQuery } from '@tanstack/vue-query'
import { computed, ref, toValue } from 'vue'
import { getPaymentMethods } from '@/api/payment'
import { PayChannel } from '@/constants/payment'
import { isApp } from '@/platform/build'
import { useUserStore } from '@/store/modules/user'
import { isSameId } from '@/utils/numeric'
import { queryClient, tellOnce } from '@/utils/query-client'

/** Ticked before the customer chooses. */
export const DEFAULT_CURRENCY = isApp ? PayChannel.ALIPAY : PayChannel.WECHAT

export interface PayMethodsOptions {
  /** One of the two is needed for the list. */
  companyId?: MaybeRefOrGetter<Numeric | undefined>
  storeId?: MaybeRefOrGetter<Numeric | undefined>
  orderType: MaybeRefOrGetter<number | undefined>
  /** Keeps only these channels. */
  payMethodCurrencyAllowlist?: MaybeRefOrGetter<readonly Numeric[] | undefined>
}

/** One way to pay, as the customer sees it: exactly one of a list is checked. */
export type PaymentMethod = PaymentMethodRecord & { checked: boolean }

const textOf = (id?: Numeric) => id ? String(id) : undefined

/** The ways to pay for an order of that company, store and type. */
export function usePayMethods(options: PayMethodsOptions) {
  const user = useUserStore()
  const order = computed(() => ({
    storeId: textOf(toValue(options.storeId)),
    companyId: textOf(toValue(options.companyId)),
    orderType: toValue(options.orderType),
    mobile: user.userInfo?.mobile,
    isLogin: user.isLogin,
  }))

  async function load(context: QueryFunctionContext) {
    const { storeId, companyId, orderType, mobile, isLogin } = order.value
    if (!isLogin || !mobile)
      throw new Error('未登录')
    if (!storeId && !companyId)
      throw new Error('未获取门店信息')
    if (!orderType)
      throw new Error('没有订单类型')
    const body = { store_id: storeId, company_id: companyId, order_type: orderType, mobile }
    return await getPaymentMethods(body, tellOnce(context)) ?? []
  }

  const { data: paymentData, isPending, isLoading, isError, refetch } = useQuery(computed(() => {
    const { storeId, companyId, orderType, mobile, isLogin } = order.value
    return {
      queryKey: ['/apiv1/bank/list', storeId, companyId, orderType, mobile, isLogin],
      queryFn: load,
      enabled: Boolean((storeId || companyId) && orderType && mobile && isLogin),
    }
  }), queryClient)

  const chosenCurrency = ref<string>()

  /** The customer's choice holds while it is offered. */
  const paymentList = computed((): PaymentMethod[] => {
    const allowed = toValue(options.payMethodCurrencyAllowlist)
    const methods = (paymentData.value ?? []).filter(({ currency }) => !allowed || allowed.some(code => isSameId(code, currency)))
    const find = (wanted?: string) => methods.find(({ currency }) => isSameId(currency, wanted))
    const ticked = find(chosenCurrency.value) ?? find(DEFAULT_CURRENCY) ?? methods[0]
    return methods.map(method => ({ ...method, checked: method === ticked }))
  })

  /** Nothing takes the choice back. */
  const choose = (method?: Pick<PaymentMethod, 'currency'>) => void (chosenCurrency.value = method?.currency)

  return { paymentData, paymentList, choose, isPending, isLoading, isError, refetch }
}
