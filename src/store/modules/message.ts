import { defineStore } from 'pinia'
import { ref } from 'vue'
import { getIsHaveUnread } from '@/api/user-centre'
import { newestWanted } from '@/utils/late-answers'
import { isSet } from '@/utils/numeric'
import { getCustomer } from '../shopping-context'
import { useUserStore } from './user'

export const useMessageStore = defineStore('message', () => {
  const hasUnread = ref(false)

  const ask = newestWanted(getCustomer)

  async function updateHasUnread() {
    if (!useUserStore().isLogin)
      return
    const isWanted = ask()
    try {
      const { is_have_unread } = await getIsHaveUnread()
      if (isWanted())
        hasUnread.value = isSet(is_have_unread)
    }
    catch (error) {
      console.error('获取未读消息失败:', error)
    }
  }

  function clearUnread() {
    hasUnread.value = false
  }

  return { hasUnread, updateHasUnread, clearUnread }
})
