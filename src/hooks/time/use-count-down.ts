import { onUnmounted, ref } from 'vue'

/** Counts seconds down to 0. Goes by the clock, because timers stop while the customer reads an SMS in another app. */
export function useCountDown(seconds = 60) {
  const countDown = ref(seconds)
  const isPending = ref(false)
  let timer: ReturnType<typeof setInterval> | undefined

  function start() {
    if (isPending.value)
      return
    const end = Date.now() + seconds * 1000
    isPending.value = true
    countDown.value = seconds
    timer = setInterval(() => {
      countDown.value = Math.max(0, Math.round((end - Date.now()) / 1000))
      if (countDown.value === 0)
        terminate()
    }, 1000)
  }

  function terminate() {
    isPending.value = false
    clearInterval(timer)
  }

  onUnmounted(() => clearInterval(timer))

  return { countDown, isPending, start, terminate }
}
