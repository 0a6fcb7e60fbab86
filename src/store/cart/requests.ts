import { nextTick, ref } from 'vue'
import { stillWanted } from '@/utils/late-answers'
import { getCustomer, getShoppingContext } from '../shopping-context'

/**
 * Decides which answers the cart takes, because each one contains the whole cart and several requests may be running.
 * An answer is dropped if a newer request was answered first, or if the store or the delivery type has changed. In that
 * case, the cart reloads after the last request. An answer for a former customer is dropped without a reload.
 */
export function useCartRequests(reload: () => void) {
  const running = ref(0)
  let asked = 0
  let taken = 0
  let isOutdated = false
  let failures = 0
  const waiting: (() => void)[] = []

  /** Runs `work`. The cart counts as busy until `work` is over and the page shows what it has changed. */
  async function hold<Result>(work: () => Promise<Result>) {
    running.value++
    try {
      return await work()
    }
    catch (failure) {
      failures++
      throw failure
    }
    finally {
      await nextTick()
      running.value--
      if (!running.value && isOutdated) {
        isOutdated = false
        reload()
      }
      if (!running.value)
        waiting.splice(0).forEach(goOn => goOn())
    }
  }

  /** Waits until nothing is running any more. Returns false if something has failed meanwhile. */
  async function whenDone() {
    const former = failures
    if (running.value)
      await new Promise<void>(resolve => waiting.push(resolve))
    return failures === former
  }

  /** Sends a request. Returns its answer even if the cart doesn't take it, but not if the customer has changed. */
  function ask<Answer>(send: () => Promise<Answer>, take: (answer: Answer) => void) {
    return hold(async () => {
      const place = ++asked
      const isSameCustomer = stillWanted(getCustomer)
      const isSamePlace = stillWanted(getShoppingContext)
      const answer = await send()
      if (!isSameCustomer())
        return
      if (isSamePlace() && place > taken) {
        taken = place
        take(answer)
      }
      else {
        isOutdated = true
      }
      return answer
    })
  }

  /** Reloads the cart after a change that it doesn't show yet: at once, or after the last running request. */
  function reloadSoon() {
    if (running.value)
      isOutdated = true
    else
      reload()
  }

  return { running, hold, ask, reloadSoon, whenDone }
}
