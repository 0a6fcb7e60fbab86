import { onLoad } from '@dcloudio/uni-app'
import { ref, shallowRef, watch } from 'vue'
import { getCustomer } from '@/store/shopping-context'
import { newestWanted } from '@/utils/late-answers'
import { useMemberPage } from './use-member-page'

/**
 * What a member's page shows: loaded as the page opens, after a login, and by `load` when the customer tries again
 * after a failure. Nobody sees what another member's page showed.
 */
export function useLoaded<Answer>(ask: () => Promise<Answer>) {
  const login = useMemberPage()
  const answer = shallowRef<Answer>()
  const hasFailed = ref(false)
  const begin = newestWanted(getCustomer)

  async function load() {
    const isWanted = begin()
    hasFailed.value = !login.isLogin.value
    if (hasFailed.value)
      return
    try {
      const loaded = await ask()
      if (isWanted())
        answer.value = loaded
    }
    catch (error) {
      console.error(error)
      if (isWanted())
        hasFailed.value = true
    }
  }
  onLoad(load)
  watch(getCustomer, () => {
    answer.value = undefined
    load()
  })

  return { ...login, answer, hasFailed, load }
}
