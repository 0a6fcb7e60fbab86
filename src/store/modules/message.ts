import { defineStore } from 'pinia'
import { ref } from 'vue'
import { getIsHaveUnread } from '@/api'
import { useUserStore } from './user'

export const useMessageStore = defineStore('message', () => {
  const hasUnread = ref(false)

  async function updateHasUnread() {
    if (!useUserStore().isLogin)
      return
    try {
      const { is_have_unread } = await getIsHaveUnread()
      hasUnread.value = Boolean(is_have_unread)
    }
    catch (error) {
      console.error('获取未读消息失败:', error)
    }
  }

  return { hasUnread, updateHasUnread }
})
