import { computed, onUnmounted, ref, watch } from 'vue'

export type CloseReason = 'manual' | 'auto'

export interface PopupQueueEntry<Type extends string> {
  type: Type
  enabled: boolean
  /** The highest shows first. */
  priority: number
  /** Closes by itself after so many milliseconds on screen. */
  autoCloseMs?: number
  onClose?: (reason: CloseReason) => void
}

const TICK = 250

/** Shows one popup after the other: of those wanted and not yet closed, the one of highest priority. */
export function usePopupQueue<Type extends string>(getEntries: () => PopupQueueEntry<Type>[]) {
  const entries = computed(getEntries)
  const wanted = computed(() => entries.value.filter(({ enabled }) => enabled))
  /** The popups that were closed. One that is disabled is removed, so that it can show again when it is enabled. */
  const closedTypes = ref<string[]>([])
  watch(() => closedTypes.value.filter(closed => wanted.value.some(({ type }) => type === closed)), (stillClosed) => {
    if (stillClosed.length < closedTypes.value.length)
      closedTypes.value = stillClosed
  })

  const active = computed(() => wanted.value
    .filter(({ type }) => !closedTypes.value.includes(type))
    .reduce<PopupQueueEntry<Type> | undefined>((first, entry) => first && first.priority >= entry.priority ? first : entry, undefined))

  const countdownSeconds = ref<number>()
  let timers: ReturnType<typeof setInterval>[] = []
  function stopTimers() {
    timers.forEach(clearInterval)
    timers = []
    countdownSeconds.value = undefined
  }

  // Compares type and priority, because the entries are new objects after every change.
  watch(() => active.value && `${active.value.type} ${active.value.priority}`, () => {
    stopTimers()
    const { type, autoCloseMs } = active.value ?? {}
    if (!type || !autoCloseMs)
      return
    const deadline = Date.now() + autoCloseMs
    const count = () => countdownSeconds.value = Math.max(0, Math.ceil((deadline - Date.now()) / 1000))
    count()
    timers = [setInterval(count, TICK), setTimeout(closePopup, autoCloseMs, type, 'auto')]
  }, { immediate: true })
  onUnmounted(stopTimers)

  function closePopup(type = active.value?.type, reason: CloseReason = 'manual') {
    const ofType = entries.value.filter(entry => entry.type === type)
    const entry = ofType.find(({ enabled }) => enabled) ?? ofType[0]
    if (!entry)
      return
    stopTimers()
    closedTypes.value = [...closedTypes.value, entry.type]
    entry.onClose?.(reason)
  }

  return {
    activePopupType: computed(() => active.value?.type),
    activePopupCountdownSeconds: computed(() => countdownSeconds.value),
    closePopup,
  }
}
