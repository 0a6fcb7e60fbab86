import { storeToRefs } from 'pinia'
import { computed, ref, watch } from 'vue'
import { useLocationStore } from '@/store/modules/location'

/** The longest wait for the phone's location, in ms. Without a signal, the phone may search for more than a minute. */
const LONGEST_WAIT = 3000

/** Whether locating the phone has ended, or has taken so long that the caller should go on without it. */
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
