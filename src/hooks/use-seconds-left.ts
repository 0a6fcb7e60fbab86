import { computed, onUnmounted, ref, watch } from 'vue'
import { usePageShown } from './use-page-shown'

const unixNow = () => Math.floor(Date.now() / 1000)

/** Counts down to a moment in Unix seconds (0: none) while the page is shown. */
export function useSecondsLeft(getEnd: () => number) {
  const isPageShown = usePageShown()
  const now = ref(unixNow())
  const secondsLeft = computed(() => Math.max(0, getEnd() - now.value))
  const isOver = computed(() => getEnd() > 0 && secondsLeft.value === 0)

  let timer: ReturnType<typeof setInterval> | undefined
  watch(() => isPageShown.value && getEnd() > 0, (isTicking) => {
    clearInterval(timer)
    if (!isTicking)
      return
    now.value = unixNow()
    timer = setInterval(() => now.value = unixNow(), 1000)
  }, { immediate: true })
  onUnmounted(() => clearInterval(timer))

  return { secondsLeft, isOver }
}
