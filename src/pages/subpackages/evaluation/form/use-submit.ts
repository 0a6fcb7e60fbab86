import { computed } from 'vue'
import { oneAtATime } from '@/utils/one-at-a-time'

/** Sends what the customer wrote, and leads on. Once it has arrived no tap sends it again. */
export function useSubmit<Body>(send: (body: Body) => Promise<unknown>, leadOn: () => unknown) {
  const once = oneAtATime()
  let hasArrived = false

  /** Does nothing while there is nothing that could be sent. */
  const submit = (body?: Body) => once('submit', async () => {
    if (!body || hasArrived)
      return
    try {
      await send(body)
    }
    catch (error) {
      return console.error(error)
    }
    hasArrived = true
    leadOn()
  })

  return { submit, isSending: computed(() => once.isBusy('submit')) }
}
