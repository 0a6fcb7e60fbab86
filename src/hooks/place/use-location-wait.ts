import { storeToRefs } from 'pinia'
import { computed, ref, watch } from 'vue'
import { useLocationStore } from '@/store/modules/location'

/** Without a signal the phone may look for its place for more than a minute. */
const LONGEST_WAIT = 3000

/** Whether it is known where the phone is, or was waited for long enough. */
export function useLocationWait() {
  const { locationFinished } = storeToRefs(useLocationStore())
  const hasWaited = ref(false)
  watch(locationFinished, (isFinished, _, onCleanup) => {
    hasWaited.value = false
    if (isFinished)
      return
    const timer = setTimeout(() => hasWaited.value = true, LONGEST_WAIT)
    onCleanup(() => clearTimeout(timer))
  }, { immediate: true })
  return computed(() => locationFinished.value || hasWaited.value)
}
