import { nextTick, ref } from 'vue'
import { stillWanted } from '@/utils/late-answers'
import { getCustomer, getShoppingContext } from '../shopping-context'

/**
 * Orders the answers of the cart. Each one holds the whole cart, and several requests may be under way: an answer that
 * a newer one has overtaken, or that is about another store or mode, is not taken, and the cart loads anew at the end.
 * Nothing of a former customer is taken at all.
 */
export function useCartRequests(reload: () => void) {
  const running = ref(0)
  let asked = 0
  let taken = 0
  let isOutdated = false
  let failures = 0
  const waiting: (() => void)[] = []

  /** The cart is busy until the work is over and the screen has heard of what it changed. */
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

  /** Waits for all that is under way, and tells whether it worked. */
  async function whenDone() {
    const former = failures
    if (running.value)
      await new Promise<void>(resolve => waiting.push(resolve))
    return failures === former
  }

  /** Gives the answer, taken or not; nothing when another customer is there by now. */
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

  /** For a change that the cart has not heard of: loads at once, or when what runs is over. */
  function reloadSoon() {
    if (running.value)
      isOutdated = true
    else
      reload()
  }

  return { running, hold, ask, reloadSoon, whenDone }
}
