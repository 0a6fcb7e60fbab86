import type { SubscribeMessageType } from '@/constants/subscribe-message'
import { getNewTemplateId } from '@/api/user-centre'
import { inTime } from '@/utils/in-time'

const LONGEST_WAIT = 3000

/**
 * Asks the mini program's user whether the chain may send messages of a kind. Tells when that was answered; nothing
 * when there is no question to ask. Nobody's order waits for it long.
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
