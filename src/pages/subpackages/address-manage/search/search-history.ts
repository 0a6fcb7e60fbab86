import { defineStore } from 'pinia'
import { loginNews } from '@/store/login-news'

const MOST_WORDS = 5

/** What the customer looked for lately, the newest first. */
export const useAddressSearchStore = defineStore('address-search', {
  persist: true,
  state: () => ({ searchHistory: [] as string[] }),
  actions: {
    appendHistory(keyword: string) {
      this.searchHistory = [keyword, ...this.searchHistory.filter(word => word !== keyword)].slice(0, MOST_WORDS)
    },
    clearHistory() {
      this.searchHistory = []
    },
  },
})

loginNews.deleted.listen(() => useAddressSearchStore().clearHistory())
