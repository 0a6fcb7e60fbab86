import { throttle } from 'es-toolkit'
import { computed, onUnmounted, ref } from 'vue'

interface SwipeSettings {
  /** How far the row moves aside for its buttons, in device pixels; 0: it stays. */
  getWidth: () => number
  isOpen: () => boolean
  setOpen: (isOpen: boolean) => void
}

/** Until the finger has moved so far, it may still want to scroll the list. */
const UNDECIDED = 8
/** The mini program's screen takes 20 updates a second. */
const FRAME = 50
/** So long after a swipe a tap still belongs to it. */
const TAP_AFTER_SWIPE = 350

/** A row that follows the finger to its left, and stays open or falls back. */
export function useSwipe({ getWidth, isOpen, setOpen }: SwipeSettings) {
  let start: Touch | undefined
  let isAside: boolean | undefined
  const moved = ref<number>()
  /** What lies in the row takes no tap. */
  const isSwiping = ref(false)
  let settling: ReturnType<typeof setTimeout> | undefined
  onUnmounted(() => clearTimeout(settling))

  const offset = computed(() => moved.value ?? (isOpen() ? -getWidth() : 0))
  const show = throttle((distance: number) => {
    if (start)
      moved.value = Math.min(Math.max(distance - (isOpen() ? getWidth() : 0), -getWidth()), 0)
  }, FRAME)

  function touch({ touches }: TouchEvent) {
    start = getWidth() ? touches[0] : undefined
    isAside = undefined
  }

  function move({ touches }: TouchEvent) {
    if (!start)
      return
    const [x, y] = [touches[0].clientX - start.clientX, touches[0].clientY - start.clientY]
    if (Math.max(Math.abs(x), Math.abs(y)) > UNDECIDED)
      isAside ??= Math.abs(x) > Math.abs(y)
    if (!isAside)
      return
    clearTimeout(settling)
    isSwiping.value = true
    show(x)
  }

  function release({ changedTouches }: TouchEvent) {
    if (start && isAside) {
      const x = changedTouches[0].clientX - start.clientX
      setOpen(isOpen() ? x < UNDECIDED : -x > getWidth() / 3)
      settling = setTimeout(() => isSwiping.value = false, TAP_AFTER_SWIPE)
    }
    start = undefined
    moved.value = undefined
  }

  return { offset, isMoving: computed(() => moved.value !== undefined), isSwiping, touch, move, release }
}
