import type { Question } from '@/components/base/ask-dialog'
import { openCustomerService } from '@/utils/customer-service'

/** A dialog that explains what can't be refunded, or why. One of its buttons leads to the customer service. */
export function refundNote(content: string): Question {
  return { content, cancelTxt: '好的', confirmTxt: '联系客服', onConfirm: () => openCustomerService() }
}
