import type { InvoiceRequest } from './invoice-form'
import type { InvoiceForm } from '@/api/invoice'
import { computed } from 'vue'
import { applyForInvoice, applyForInvoiceAgain } from '@/api/invoice'
import { queueToast } from '@/constants/common'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useSubmit } from '@/hooks/page/use-submit'
import { toNumber } from '@/utils/numeric'
import { pageUrl } from '@/utils/page-options'
import { refreshInvoiceOrders, refreshInvoiceRecords } from '../refresh'

/** The time to read the toast before the page closes, in ms. */
const PAUSE = 1500

/** Applies once for an invoice, either for some orders (`apply`) or in place of an earlier invoice (`applyAgain`). */
export function useApplication(form: InvoiceForm) {
  const { isClosed, goBack, replaceBy } = usePageMoves()

  const first = useSubmit(async ({ invoice, orders, category }: { invoice: InvoiceForm } & InvoiceRequest) => {
    const answer = await applyForInvoice({ order_info: orders, ...invoice })
    refreshInvoiceRecords()
    refreshInvoiceOrders()
    return pageUrl('/pages/subpackages/invoice-center/apply-success/index', { success_num: toNumber(answer?.success_num) || 1, orderType: category })
  }, resultPage => isClosed() ? queueToast('提交成功') : replaceBy(resultPage), { onFail: error => console.error('提交开票申请失败:', error) })

  const again = useSubmit(async ({ invoice, invoice_apply_id }: { invoice: InvoiceForm, invoice_apply_id: string }) => {
    await applyForInvoiceAgain({ invoice_apply_id, ...invoice })
    refreshInvoiceRecords()
  }, () => {
    queueToast('重开申请提交成功')
    goBack({ after: PAUSE })
  }, { onFail: error => console.error('重开发票失败:', error) })

  return {
    apply: (request: InvoiceRequest) => first.submit({ ...request, invoice: { ...form } }),
    applyAgain: (invoice_apply_id: string) => again.submit({ invoice_apply_id, invoice: { ...form } }),
    isSending: computed(() => first.isSending.value || again.isSending.value),
  }
}
