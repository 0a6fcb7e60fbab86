import { afterEach, expect, it, vi } from 'vitest'
import { createHost, mountPlainHook } from '../../../../tests/host'

const TABS = [{ id: 'fruit' }, { id: 'milk' }, { id: 'bread' }]
/** In device pixels. */
const BARS = 100
const END = 3400

afterEach(() => {
  vi.useRealTimers()
})

/** Opens a topic with three sections: fruit begins at 300, milk where `milkTop` says, and bread at 3000. */
async function openTopic(milkTop = () => 1000) {
  createHost({ page: 'pages/index/index' })
  let scrolled = 0
  const answers: unknown[] = []
  const place = (id: string, top: number, bottom: number) => ({ id, width: 375, top: top - scrolled, bottom: bottom - scrolled })
  const query = {
    selectAll: () => ({ boundingClientRect: () => answers.push([place('fruit', 300, milkTop()), place('milk', milkTop(), 3000), place('bread', 3000, END)]) }),
    selectViewport: () => ({ scrollOffset: () => answers.push({ scrollTop: scrolled }) }),
    exec: (report: (answers: unknown[]) => void) => report(answers.splice(0)),
  }
  const pageScrollTo = vi.fn()
  Object.assign(uni, { createSelectorQuery: () => query, pageScrollTo })
  vi.useFakeTimers()
  const { useTopicTabs } = await import('./use-topic-tabs')
  const { result } = mountPlainHook(() => useTopicTabs(() => TABS, () => BARS))
  await vi.advanceTimersByTimeAsync(0)
  function scroll(offset: number) {
    scrolled = offset
    result.follow(offset)
    return result.current.value
  }
  return { ...result, scroll, pageScrollTo }
}

it('selects what is being read, and the last tab at the end', async () => {
  const { current, scroll } = await openTopic()
  expect(current.value).toBe('fruit')
  const { windowHeight } = uni.getWindowInfo()
  expect([0, 890, 896, END - BARS - windowHeight, END - windowHeight].map(scroll)).toEqual(['fruit', 'fruit', 'milk', 'milk', 'bread'])
})

it('looks again where the sections stand once the page has come to rest', async () => {
  let milkTop = 1000
  const { current, scroll } = await openTopic(() => milkTop)
  milkTop = 1400
  expect(scroll(950)).toBe('milk')
  await vi.advanceTimersByTimeAsync(100)
  expect(current.value).toBe('fruit')
})

it('keeps the tapped tab while the page moves, and corrects where it has led', async () => {
  let milkTop = 1000
  const { current, goTo, scroll, pageScrollTo } = await openTopic(() => milkTop)
  await goTo('milk')
  expect(pageScrollTo).toHaveBeenLastCalledWith(expect.objectContaining({ scrollTop: 900 }))
  expect([scroll(400), scroll(900)]).toEqual(['milk', 'milk'])
  milkTop = 1200
  await vi.advanceTimersByTimeAsync(100)
  expect(pageScrollTo).toHaveBeenLastCalledWith(expect.objectContaining({ scrollTop: 1100 }))
  scroll(1100)
  await vi.advanceTimersByTimeAsync(500)
  expect(pageScrollTo.mock.calls.map(([{ scrollTop }]) => scrollTop)).toEqual([900, 1100, 1100])
  expect([current.value, scroll(0)]).toEqual(['milk', 'fruit'])
})

it('does not call back who scrolls on after the tap', async () => {
  const { goTo, scroll, pageScrollTo } = await openTopic()
  await goTo('milk')
  scroll(900)
  scroll(1500)
  await vi.advanceTimersByTimeAsync(500)
  expect(pageScrollTo).toHaveBeenCalledTimes(1)
})
