import { throttle } from 'es-toolkit'
import { computed, ref } from 'vue'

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

/** A row that follows the finger to its left, and stays open or falls back. */
export function useSwipe({ getWidth, isOpen, setOpen }: SwipeSettings) {
  let start: Touch | undefined
  let isAside: boolean | undefined
  const moved = ref<number>()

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
    if (isAside)
      show(x)
  }

  function release({ changedTouches }: TouchEvent) {
    if (start && isAside) {
      const x = changedTouches[0].clientX - start.clientX
      setOpen(isOpen() ? x < UNDECIDED : -x > getWidth() / 3)
    }
    start = undefined
    moved.value = undefined
  }

  return { offset, isMoving: computed(() => moved.value !== undefined), touch, move, release }
}
