import { onUnmounted, ref, watch } from 'vue'

/** The time in epoch milliseconds. It moves on every second, and only while `isRunning`. */
export function useClock(isRunning: () => boolean) {
  const now = ref(Date.now())
  let timer: ReturnType<typeof setInterval> | undefined

  watch(isRunning, (runs) => {
    clearInterval(timer)
    if (!runs)
      return
    now.value = Date.now()
    timer = setInterval(() => now.value = Date.now(), 1000)
  }, { immediate: true })
  onUnmounted(() => clearInterval(timer))

  return now
}
