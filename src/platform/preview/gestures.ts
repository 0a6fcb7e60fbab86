export interface Gestures {
  move: (x: number, y: number) => void
  /** Zooms by a factor around a point, which is measured from the element's upper left corner. */
  zoom: (factor: number, x: number, y: number) => void
  /** Called when a move or a zoom is over. */
  end: () => void
}

const TAP_REACH = 4
const WHEEL_PAUSE = 200

/** Reports how fingers or the mouse move and zoom an element. Returns a function that stops this. */
export function followGestures(element: HTMLElement, { move, zoom, end }: Gestures) {
  const fingers = new Map<number, { x: number, y: number }>()
  const listening = new AbortController()
  let way = 0
  let wheelEnd: ReturnType<typeof setTimeout> | undefined
  element.style.touchAction = 'none'

  /** The middle of all fingers, and how far the first two are apart. */
  function grip() {
    const all = [...fingers.values()]
    const [first, second = first] = all
    return {
      x: all.reduce((sum, { x }) => sum + x, 0) / all.length,
      y: all.reduce((sum, { y }) => sum + y, 0) / all.length,
      spread: Math.hypot(first.x - second.x, first.y - second.y),
    }
  }

  function follow({ pointerId, clientX, clientY }: PointerEvent) {
    if (!fingers.has(pointerId))
      return
    const before = grip()
    fingers.set(pointerId, { x: clientX, y: clientY })
    const after = grip()
    way += Math.hypot(after.x - before.x, after.y - before.y) + Math.abs(after.spread - before.spread)
    if (way < TAP_REACH)
      return
    move(after.x - before.x, after.y - before.y)
    const { left, top } = element.getBoundingClientRect()
    if (before.spread && after.spread)
      zoom(after.spread / before.spread, after.x - left, after.y - top)
  }

  function letGo({ pointerId }: PointerEvent) {
    if (fingers.delete(pointerId) && !fingers.size && way >= TAP_REACH)
      end()
  }

  function turnWheel(event: WheelEvent) {
    event.preventDefault()
    const { left, top } = element.getBoundingClientRect()
    zoom(2 ** (-event.deltaY / 300), event.clientX - left, event.clientY - top)
    clearTimeout(wheelEnd)
    wheelEnd = setTimeout(end, WHEEL_PAUSE)
  }

  const { signal } = listening
  element.addEventListener('pointerdown', ({ pointerId, clientX, clientY }) => {
    if (!fingers.size)
      way = 0
    fingers.set(pointerId, { x: clientX, y: clientY })
  }, { signal })
  element.addEventListener('wheel', turnWheel, { signal, passive: false })
  // Otherwise something around the element, such as a carousel, would move too.
  for (const start of ['touchstart', 'mousedown'])
    element.addEventListener(start, event => event.stopPropagation(), { signal, passive: true })
  // The browser also reports a click after a move that ends on the thing where it began. That must not count as a tap.
  element.addEventListener('click', event => way >= TAP_REACH && event.stopPropagation(), { signal, capture: true })
  addEventListener('pointermove', follow, { signal })
  addEventListener('pointerup', letGo, { signal })
  addEventListener('pointercancel', letGo, { signal })

  return () => {
    listening.abort()
    clearTimeout(wheelEnd)
  }
}
