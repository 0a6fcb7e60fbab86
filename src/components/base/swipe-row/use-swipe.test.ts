import { afterEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { mountPlainHook } from '../../../../tests/host'
import { useSwipe } from './use-swipe'

afterEach(() => void vi.useRealTimers())

/** A row with buttons of 120 px. */
function createRow(width = 120) {
  const isOpen = ref(false)
  const { result: row } = mountPlainHook(() => useSwipe({ getWidth: () => width, isOpen: () => isOpen.value, setOpen: opens => isOpen.value = opens }))
  /** Drags the row by `x` to the right and `y` down. Returns how far it has moved before the finger leaves. */
  function drag(x: number, y = 0) {
    const at = (clientX: number, clientY: number) => {
      const touches = [{ clientX, clientY }]
      return { touches, changedTouches: touches } as unknown as TouchEvent
    }
    row.touch(at(300, 400))
    row.move(at(300 + x, 400 + y))
    const offset = row.offset.value
    row.release(at(300 + x, 400 + y))
    return offset
  }
  return { isOpen, drag, row }
}

it.each([
  { name: 'opens', x: -60, follows: -60, opens: true },
  { name: 'goes no further than its buttons', x: -300, follows: -120, opens: true },
  { name: 'falls back', x: -30, follows: -30, opens: false },
  { name: 'stays while the list scrolls', x: -60, y: 90, follows: 0, opens: false },
  { name: 'stays without buttons', x: -60, width: 0, follows: 0, opens: false },
])('$name', ({ x, y, width, follows, opens }) => {
  const { isOpen, drag } = createRow(width)
  expect(drag(x, y)).toBe(follows)
  expect(isOpen.value).toBe(opens)
})

it('closes by a pull to the right', () => {
  const { isOpen, drag, row } = createRow()
  drag(-100)
  expect(row.offset.value).toBe(-120)
  drag(50)
  expect([isOpen.value, row.offset.value]).toEqual([false, 0])
})

it('takes no tap right after a swipe', () => {
  vi.useFakeTimers()
  const { drag, row } = createRow()
  drag(0, 60)
  expect(row.isSwiping.value).toBe(false)
  drag(-20)
  vi.advanceTimersByTime(300)
  expect(row.isSwiping.value).toBe(true)
  vi.advanceTimersByTime(100)
  expect(row.isSwiping.value).toBe(false)
})
