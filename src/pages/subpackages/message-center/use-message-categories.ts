import type { MessageCategory } from '@/api/messages'
import { getMessageCategories, markMessagesRead } from '@/api/messages'
import { getIsHaveUnread } from '@/api/user-centre'
import { queueToast } from '@/constants/common'
import { useLogin } from '@/hooks/member/use-login'
import { usePagedList } from '@/hooks/page/use-paged-list'
import { useMessageStore } from '@/store/modules/message'
import { isSet } from '@/utils/numeric'
import { oneAtATime } from '@/utils/one-at-a-time'

/** The kinds of message, each with its newest one, and whether they hold something unread. */
export function useMessageCategories() {
  const { isMember } = useLogin()
  const queryKey = ['message-categories']
  const list = usePagedList<MessageCategory>({
    queryKey,
    enabled: isMember,
    fetchPage: async (_page, _count, options) => ({ list: await getMessageCategories(options) }),
    getNextPage: () => undefined,
  })

  /**
   * Marks messages as read, then updates the red dots here and on the home tab. On a slow network, the customer may be
   * back before that, and would still see the old dots.
   */
  async function markRead(kind: number) {
    await markMessagesRead(kind)
    useMessageStore().updateHasUnread()
    await list.refetch()
  }

  const once = oneAtATime()

  const clearAllUnread = () => once('clear', async () => {
    try {
      const { is_have_unread } = await getIsHaveUnread({})
      if (!isSet(is_have_unread))
        return queueToast('暂无未读消息')
      await markRead(0)
    }
    catch (error) {
      return console.error(error)
    }
    queueToast('已将所有消息标为已读')
  })

  return { isMember, queryKey, list, markRead, clearAllUnread }
}
