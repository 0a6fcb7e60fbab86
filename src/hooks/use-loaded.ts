import { onLoad } from '@dcloudio/uni-app'
import { ref, shallowRef } from 'vue'

/** What a page shows: loaded as the page opens, and by `load` when the customer tries again after a failure. */
export function useLoaded<Answer>(ask: () => Promise<Answer>) {
  const answer = shallowRef<Answer>()
  const hasFailed = ref(false)

  async function load() {
    hasFailed.value = false
    try {
      answer.value = await ask()
    }
    catch (error) {
      console.error(error)
      hasFailed.value = true
    }
  }
  onLoad(load)

  return { answer, hasFailed, load }
}
