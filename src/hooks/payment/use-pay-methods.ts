import type { MaybeRefOrGetter } from 'vue'
import type { PaymentMethodRecord, PaymentMethodsBody } from '@/api/payment'
import type { Numeric } from '@/utils/numeric'
import { computed, ref, toValue } from 'vue'
import { getPaymentMethods } from '@/api/payment'
import { PayChannel } from '@/constants/payment'
import { useAnswer } from '@/hooks/page/use-answer'
import { isApp } from '@/platform/build'
import { useUserStore } from '@/store/modules/user'
import { isSameId } from '@/utils/numeric'

/** The way to pay that is ticked until the customer chooses one. */
export const DEFAULT_CURRENCY = isApp ? PayChannel.ALIPAY : PayChannel.WECHAT

export interface PayMethodsOptions {
  /** `companyId` or `storeId` is needed to load the ways to pay. */
  companyId?: MaybeRefOrGetter<Numeric | undefined>
  storeId?: MaybeRefOrGetter<Numeric | undefined>
  orderType: MaybeRefOrGetter<number | undefined>
  /** If set, only these ways to pay are offered. */
  payMethodCurrencyAllowlist?: MaybeRefOrGetter<readonly Numeric[] | undefined>
}

/** One way to pay, as the customer sees it: exactly one of a list is checked. */
export type PaymentMethod = PaymentMethodRecord & { checked: boolean }

const textOf = (id?: Numeric) => id ? String(id) : undefined

/** The ways to pay for an order of that company, store and type. */
export function usePayMethods(options: PayMethodsOptions) {
  const user = useUserStore()
  const body = computed((): PaymentMethodsBody => ({
    store_id: textOf(toValue(options.storeId)),
    company_id: textOf(toValue(options.companyId)),
    order_type: toValue(options.orderType) ?? 0,
    mobile: user.userInfo?.mobile ?? '',
  }))
  const canAsk = computed(() => {
    const { store_id, company_id, order_type, mobile } = body.value
    return Boolean((store_id || company_id) && order_type && mobile && user.isLogin)
  })

  const { answer, isError, isFetching, reload: refetch } = useAnswer({
    queryKey: () => ['/apiv1/bank/list', body.value],
    ask: call => getPaymentMethods(body.value, call),
    enabled: canAsk,
  })

  const chosenCurrency = ref<string>()

  /** The customer's choice stays ticked as long as it is offered. */
  const paymentList = computed((): PaymentMethod[] => {
    const allowed = toValue(options.payMethodCurrencyAllowlist)
    const methods = (answer.value ?? []).filter(({ currency }) => !allowed || allowed.some(code => isSameId(code, currency)))
    const find = (wanted?: string) => methods.find(({ currency }) => isSameId(currency, wanted))
    const ticked = find(chosenCurrency.value) ?? find(DEFAULT_CURRENCY) ?? methods[0]
    return methods.map(method => ({ ...method, checked: method === ticked }))
  })

  /** Ticks a way to pay. Without one, the customer's choice is forgotten. */
  const choose = (method?: Pick<PaymentMethod, 'currency'>) => void (chosenCurrency.value = method?.currency)

  const isLoading = computed(() => isFetching.value && !answer.value?.length)
  return { paymentList, choose, isLoading, isError, refetch }
}
