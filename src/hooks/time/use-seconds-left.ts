import { computed } from 'vue'
import { usePageShown } from '../page/use-page-shown'
import { useClock } from './use-clock'

/** Counts down while the page is shown. `getEnd` returns the end as a timestamp in seconds, or 0 if there is none. */
export function useSecondsLeft(getEnd: () => number) {
  const isPageShown = usePageShown()
  const now = useClock(() => isPageShown.value && getEnd() > 0)
  const secondsLeft = computed(() => Math.max(0, getEnd() - Math.floor(now.value / 1000)))
  const isOver = computed(() => getEnd() > 0 && secondsLeft.value === 0)
  return { secondsLeft, isOver }
}
