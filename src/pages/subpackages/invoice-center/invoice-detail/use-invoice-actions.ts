import type { Receiver } from './receiver'
import { cancelInvoice, deliverInvoice } from '@/api/invoice'
import { queueToast } from '@/constants/common'
import { openPdf } from '@/platform/phone-apps'
import { whileLoading } from '@/utils/loading'
import { oneAtATime } from '@/utils/one-at-a-time'
import { refreshInvoiceOrders, refreshInvoiceRecords } from '../refresh'

/** Sends an invoice again, cancels it, or opens its file. A tap is ignored while the same action is under way. */
export function useInvoiceActions(invoice_apply_id: () => string) {
  const runAlone = oneAtATime()

  const deliver = (receiver: Receiver) => runAlone('deliver', async () => {
    try {
      await whileLoading(() => deliverInvoice({ invoice_apply_id: invoice_apply_id(), ...receiver }), '发送中...', { mask: true })
      queueToast('发票已重新发送')
    }
    catch (error) {
      console.error('重发发票失败:', error)
    }
  })

  const cancel = () => runAlone('cancel', async () => {
    try {
      await whileLoading(() => cancelInvoice(invoice_apply_id()), '', { mask: true })
      queueToast('作废申请已提交')
      refreshInvoiceRecords()
      refreshInvoiceOrders()
    }
    catch (error) {
      console.error('作废发票失败:', error)
    }
  })

  const download = (url?: string) => runAlone('download', async () => {
    if (!url)
      return queueToast('暂无可下载的发票')
    try {
      await whileLoading(() => openPdf(url))
    }
    catch (error) {
      console.error('打开发票失败:', error)
      queueToast('发票打开失败，请重试')
    }
  })

  return { deliver, cancel, download }
}
