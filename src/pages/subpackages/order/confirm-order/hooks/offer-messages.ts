import type { SubscribeMessageType } from '@/constants/subscribe-message'
import { getNewTemplateId } from '@/api/user-centre'
import { inTime } from '@/utils/in-time'

const LONGEST_WAIT = 3000

/**
 * Asks a customer of the mini program whether the chain may send messages of a kind. `answered` resolves when they have
 * answered. Returns nothing if there is no question, or if it can't be loaded in time, because the customer waits.
 */
export async function offerMessages(type: SubscribeMessageType) {
  try {
    const tmplIds = await inTime(getNewTemplateId(type, { showError: false }), LONGEST_WAIT, '消息模板未返回')
    if (!tmplIds.length)
      return void console.warn('无可用模板消息')
    const answered = new Promise<void>(resolve => uni.requestSubscribeMessage({ tmplIds, fail: console.error, complete: () => resolve() }))
    return { answered }
  }
  catch (error) {
    console.error(error)
  }
}
