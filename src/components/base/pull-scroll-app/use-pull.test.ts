import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { nextTick, reactive } from 'vue'
import { mountPlainHook } from '../../../../tests/host'
import { usePull } from './use-pull'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const AT_TOP = { above: 0, below: 500 }
const AT_END = { above: 500, below: 0 }

function createList(settings = {}) {
  const props = reactive({ hasPrev: true, hasNext: true, resetKey: 0, ...settings })
  const emit = vi.fn()
  const { result: list } = mountPlainHook(() => usePull(props, emit))

  function drag(...path: number[]) {
    for (const y of path) {
      list.move(y)
      vi.advanceTimersByTime(100)
    }
  }
  return { ...list, props, emit, drag }
}

it('asks for the previous content once when it is let go beyond the top, and waits for it', async () => {
  const { props, emit, pull, topTip, measure, drag, release } = createList()
  measure(AT_TOP)
  expect(topTip.value).toBe('下拉加载更多')
  drag(100, 250)
  expect(topTip.value).toBe('松开立即加载')
  drag(150)
  expect(topTip.value).toBe('下拉加载更多')
  drag(250)
  release()
  expect(topTip.value).toBe('正在加载...')

  drag(100, 250)
  release()
  expect(emit.mock.calls).toEqual([['prev']])
  expect(pull.value).toBeGreaterThan(0)

  props.resetKey++
  await nextTick()
  expect([pull.value, topTip.value]).toEqual([0, '下拉加载更多'])
})

it('counts from where the end came in sight', () => {
  const { emit, pull, measure, drag, release } = createList()
  measure({ above: 500, below: 100 })
  drag(400, 200)
  expect(pull.value).toBe(0)
  measure(AT_END)
  drag(190, 180)
  release()
  expect(emit).not.toHaveBeenCalled()

  drag(400, 250)
  release()
  expect(emit).toHaveBeenCalledWith('next')
})

it('springs back at the first and the last content', () => {
  const { emit, pull, topTip, bottomTip, measure, drag, release } = createList({ hasPrev: false, hasNext: false, tipTexts: { prevEnd: '第一类' } })
  expect([topTip.value, bottomTip.value]).toEqual(['第一类', '到底了'])
  measure({ above: 0, below: 0 })
  for (const path of [[100, 300], [300, 100]]) {
    drag(...path)
    expect(Math.abs(pull.value)).toBeGreaterThan(50)
    release()
    expect(pull.value).toBe(0)
  }
  expect(emit).not.toHaveBeenCalled()
})
