import { throttle } from 'es-toolkit'
import { onUnmounted, ref } from 'vue'

interface Touches {
  touches: ArrayLike<{ clientY: number }>
  changedTouches: ArrayLike<{ clientY: number }>
}

/** Heights in layout units. */
const COLLAPSED = 600
const EXPANDED = 1000
const LOWEST = 570
const HIGHEST = 1030
const TURNING_POINT = 800
const UNITS_PER_PIXEL = 2.4

/** How far a list scrolls, in device pixels, before a pull down scrolls it and leaves the sheet. */
const TOP_ZONE = 50
const FRAME = 50

/** A sheet with a list, which fingers draw up from the bottom and push down again. */
export function useSheet() {
  const isExpanded = ref(false)
  const height = ref(COLLAPSED)
  let isListAtTop = true
  let startY = 0
  /** The sheet follows the finger in steps: in the mini program each one redraws the screen. */
  let reached = COLLAPSED
  const draw = throttle(() => height.value = reached, FRAME)
  onUnmounted(draw.cancel)

  function settle(expands: boolean) {
    draw.cancel()
    isExpanded.value = expands
    reached = expands ? EXPANDED : COLLAPSED
    height.value = reached
  }

  function start({ touches }: Touches) {
    startY = touches[0]?.clientY ?? 0
  }

  function move({ changedTouches }: Touches) {
    const way = startY && ((changedTouches[0]?.clientY ?? startY) - startY) * UNITS_PER_PIXEL
    if (isExpanded.value && isListAtTop && way > 0)
      reached = Math.max(EXPANDED - way, LOWEST)
    else if (!isExpanded.value && way < 0)
      reached = Math.min(COLLAPSED - way, HIGHEST)
    else
      return
    draw()
  }

  function end() {
    startY = 0
    if (!isExpanded.value)
      settle(reached > TURNING_POINT)
    else if (isListAtTop)
      settle(reached >= TURNING_POINT)
  }

  function followList(scrollTop: number) {
    isListAtTop = scrollTop <= TOP_ZONE
    // An iPhone's list also moves when it is pulled beyond its top.
    if (scrollTop > 0 && !isExpanded.value)
      settle(true)
  }

  return { isExpanded, height, start, move, end, toggle: () => settle(!isExpanded.value), followList }
}
