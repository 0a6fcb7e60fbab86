import { computed } from 'vue'
import { oneAtATime } from '@/utils/one-at-a-time'

interface SubmitSettings {
  /** For a page that stays open: what has arrived can be changed and sent again. */
  opensAgain?: boolean
  onFail?: (error: unknown) => void
}

/**
 * Sends what the customer wrote, as it was at the tap, and leads on. Once it has arrived no tap sends it again.
 * `send` has to throw where an answer means that nothing was done.
 */
export function useSubmit<Body = void>(send: (body: Body) => Promise<unknown>, leadOn: () => unknown, { opensAgain = false, onFail = console.error }: SubmitSettings = {}) {
  const once = oneAtATime()
  let hasArrived = false

  const submit = (body: Body) => once('submit', async () => {
    if (hasArrived)
      return
    try {
      await send(body)
      hasArrived = !opensAgain
      await leadOn()
    }
    catch (error) {
      onFail(error)
    }
  })

  return { submit, isSending: computed(() => once.isBusy('submit')) }
}
