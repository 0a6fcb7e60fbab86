import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick, reactive } from 'vue'
import { createHost, mountHook } from '../../../../tests/host'

/** A search bar on a screen that keeps its text by `v-model`. */
async function openSearchBar(validate = true) {
  const host = createHost()
  const { useSearch } = await import('./use-search')
  const settings = reactive({ modelValue: '', noExistKeyword: '请输入', validate })
  const events: string[] = []
  const { result: bar, unmount } = await mountHook(() => useSearch(settings, (event: string, text?: string) => {
    if (event === 'update:modelValue')
      settings.modelValue = text ?? ''
    events.push(text === undefined ? event : `${event} ${text}`)
  }))
  return { bar, events, settings, host, unmount }
}

beforeEach(() => {
  vi.useFakeTimers()
})

it('takes blanks out of what is typed, also out of the field', async () => {
  const { bar, events } = await openSearchBar()
  await bar.input('苹果')
  await bar.input(' 苹 果 ')
  expect(events.slice(2)).toEqual(['update:modelValue 苹果', 'input'])
  await nextTick()
  expect(bar.fieldText.value).toBe('苹果')
})

it('leaves the text alone while an input method composes it', async () => {
  const { bar, events } = await openSearchBar()
  bar.startComposing()
  await bar.input('ping guo')
  expect(events).toEqual(['update:modelValue ping guo', 'input'])
  expect(bar.fieldText.value).toBe('ping guo')

  bar.endComposing()
  await bar.input('苹 果')
  expect(bar.keyword.value).toBe('苹果')
  expect(events.slice(2)).toEqual(['update:modelValue 苹果', 'input'])
})

it.each(['before', 'after'])('tells once what a composition ended with, also where the host tells it %s the end', async (order) => {
  const { bar, events } = await openSearchBar()
  bar.startComposing()
  if (order === 'before')
    await bar.input('苹果')
  bar.endComposing()
  if (order === 'after')
    await bar.input('苹果')
  vi.advanceTimersByTime(1000)
  expect(events).toEqual(['update:modelValue 苹果', 'input'])
  // When the customer comes back to the field, the page is told the text again.
  await bar.input('苹果')
  expect(events).toHaveLength(4)
})

it('tells the same word again after the field was cleared', async () => {
  const { bar, events } = await openSearchBar()
  for (const clears of [true, false]) {
    bar.startComposing()
    await bar.input('你好')
    bar.endComposing()
    vi.advanceTimersByTime(1000)
    if (clears)
      bar.clear()
  }
  expect(events.filter(event => event === 'update:modelValue 你好')).toHaveLength(2)
})

it('searches once for several taps', async () => {
  const { bar, events } = await openSearchBar()
  await bar.input('梨')
  bar.search()
  vi.advanceTimersByTime(200)
  bar.search()
  vi.advanceTimersByTime(299)
  expect(events).not.toContain('search 梨')
  vi.advanceTimersByTime(1)
  expect(events.filter(event => event === 'search 梨')).toHaveLength(1)
})

it('asks for a keyword, or searches without one where the screen allows it', async () => {
  const strict = await openSearchBar()
  strict.bar.search()
  await vi.advanceTimersByTimeAsync(300)
  expect(strict.events).toEqual([])
  expect(strict.host.ui.toasts).toMatchObject([{ title: '请输入' }])

  const free = await openSearchBar(false)
  free.bar.search()
  vi.advanceTimersByTime(300)
  expect(free.events).toEqual(['search '])
})

it('searches nothing after the screen has closed', async () => {
  const { bar, events, unmount } = await openSearchBar(false)
  bar.search()
  unmount()
  vi.advanceTimersByTime(1000)
  expect(events).toEqual([])
})
