import { throttle } from 'es-toolkit'
import { onUnmounted, ref } from 'vue'

interface Touches {
  touches: ArrayLike<{ clientY: number }>
  changedTouches: ArrayLike<{ clientY: number }>
}

/** Heights of the sheet, in rpx. */
const COLLAPSED = 600
const EXPANDED = 1000
const LOWEST = 570
const HIGHEST = 1030
const TURNING_POINT = 800
const UNITS_PER_PIXEL = 2.4

/** How far the list may have scrolled for a pull down to still move the sheet, in device pixels. */
const TOP_ZONE = 50
const FRAME = 50

/** A sheet with a list at the bottom of the screen, which the customer pulls up and pushes down. */
export function useSheet() {
  const isExpanded = ref(false)
  const height = ref(COLLAPSED)
  let isListAtTop = true
  let startY = 0
  /**
   * The height to which the finger has moved the sheet. `height` follows it in steps, because each step redraws the
   * mini program's screen.
   */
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
    // Only above 0, because an iPhone's list also reports a scroll when it is pulled beyond its top.
    if (scrollTop > 0 && !isExpanded.value)
      settle(true)
  }

  return { isExpanded, height, start, move, end, toggle: () => settle(!isExpanded.value), followList }
}
