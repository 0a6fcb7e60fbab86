import { throttle } from 'es-toolkit'
import { computed, onUnmounted, ref } from 'vue'

interface SwipeSettings {
  /** How far the row moves to show its buttons, in device pixels. With 0, it does not move at all. */
  getWidth: () => number
  isOpen: () => boolean
  setOpen: (isOpen: boolean) => void
}

/** How far the finger has to move before it is clear whether it swipes the row or scrolls the list, in pixels. */
const UNDECIDED = 8
/** The time between two moves of the row, in ms: the mini program's screen takes only 20 updates a second. */
const FRAME = 50
/** How long after a swipe a tap still counts as a part of it, in ms. */
const TAP_AFTER_SWIPE = 350

/** Moves a row to the left with the finger. When the finger leaves, the row stays open or moves back. */
export function useSwipe({ getWidth, isOpen, setOpen }: SwipeSettings) {
  let start: Touch | undefined
  let isAside: boolean | undefined
  const moved = ref<number>()
  /** Whether the customer is swiping, or has just done so: the content of the row ignores taps meanwhile. */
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
