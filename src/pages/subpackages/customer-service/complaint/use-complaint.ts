import type { ComplaintFields } from './complaint-fields'
import type { ComplaintStoreOption } from '@/api/feedback'
import type { OrderListItem } from '@/api/order-records'
import { computed, reactive, watch } from 'vue'
import { getComplaintStores, submitComplaint } from '@/api/feedback'
import { getOrderList } from '@/api/order'
import { queueToast } from '@/constants/common'
import { OrderType } from '@/constants/order'
import { usePageLogin } from '@/hooks/member/use-member-page'
import { useAnswer } from '@/hooks/page/use-answer'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { usePagedList } from '@/hooks/page/use-paged-list'
import { useSubmit } from '@/hooks/page/use-submit'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { getCustomer } from '@/store/shopping-context'
import { whenThere } from '@/utils/when-there'
import { emptyComplaint, fieldsOfOrder, findMistake, NO_ORDER } from './complaint-fields'

type UploadProofs = () => Promise<string[] | undefined>

/** A complaint as its writer fills it in. It is about the newest order, until they say otherwise. */
export function useComplaint() {
  const { loginPop, isMember, handleLogin } = usePageLogin()
  const { storeId } = useStoreInfo()
  const page = usePageMoves()
  const form = reactive(emptyComplaint())
  /** The customer has said what it is about, be it no order. */
  let isDecided = false

  const orders = usePagedList<OrderListItem>({
    queryKey: ['complaint-orders', getCustomer()],
    enabled: isMember,
    reloadsOnReturn: false,
    gcTime: 0,
    fetchPage: async (page, count, options) => ({
      list: await getOrderList({ page, count, status_select: '0', type: OrderType.INSTANT_DELIVERY }, { ...options, showError: false }),
    }),
  })
  watch(orders.state, state => state === 'error' && queueToast('获取订单数据失败，请稍后重试'))
  // The orders are there at once where another form is still open below.
  whenThere(computed(() => orders.listData.value.at(0)), suggestOrder)

  const { answer: storeList } = useAnswer({
    queryKey: ['complaint-stores'],
    // Any name can be typed without them.
    ask: () => getComplaintStores({ showError: false, tellNoAnswer: false }),
    forMembers: true,
    reloadsOnReturn: false,
  })
  const stores = computed(() => Array.isArray(storeList.value) ? storeList.value : [])

  /** Nothing that was typed while it was on its way gets lost. */
  function suggestOrder(order: OrderListItem) {
    if (isDecided)
      return
    const { contact_number } = form
    chooseOrder(order)
    form.contact_number = contact_number || form.contact_number
  }

  function chooseOrder(order?: OrderListItem) {
    isDecided = true
    Object.assign(form, order ? fieldsOfOrder(order, form.contact_number) : NO_ORDER)
  }

  function chooseStore({ store_id, name, mobile = '' }: ComplaintStoreOption) {
    isDecided = true
    Object.assign(form, { store_id, store_name: name, store_number: mobile })
  }

  /** The newest order may have come while the times were open: it has its own. */
  function chooseTime(time: string) {
    if (form.order_code)
      return
    isDecided = true
    form.arrival_time = time
  }

  /** A name that was typed over a store's no longer stands for that store. */
  function writeStore(name: string) {
    if (name !== form.store_name)
      chooseStore({ store_id: '', name })
  }

  const { submit: send, isSending } = useSubmit(async ({ fields, uploadProofs }: { fields: ComplaintFields, uploadProofs: UploadProofs }) => {
    try {
      const images = await uploadProofs() ?? []
      await submitComplaint({ ...fields, type: '', category: '', images })
    }
    catch (error) {
      queueToast('提交失败，请稍后重试')
      throw error
    }
  }, () => {
    queueToast('投诉提交成功')
    page.replaceBy('/pages/subpackages/customer-service/records', { after: 1500 })
  })

  async function submit(uploadProofs: UploadProofs) {
    if (!isMember.value)
      return handleLogin()
    // Numbers are often copied with blanks or dashes between their groups.
    form.contact_number = form.contact_number.replace(/[\s-]/g, '')
    const mistake = findMistake(form)
    if (mistake)
      return queueToast(mistake)
    const listedStore = stores.value.find(({ name }) => name === form.store_name)
    await send({ fields: { ...form, store_id: form.store_id || listedStore?.store_id || storeId.value }, uploadProofs })
  }

  return { loginPop, form, orders, stores, chooseOrder, chooseStore, writeStore, chooseTime, isSending, submit }
}
