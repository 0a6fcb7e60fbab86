import type { PopupQueueEntry } from './use-popup-queue'
import { beforeEach, expect, it, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { mountPlainHook, passTime } from '../../../../tests/host'
import { usePopupQueue } from './use-popup-queue'

beforeEach(() => void vi.useFakeTimers())

const WANTED = { news: true, gift: false, greeting: true }
type Name = keyof typeof WANTED

function openQueue(options: Partial<Record<Name, Partial<PopupQueueEntry<Name>>>> = {}) {
  const wanted = ref({ ...WANTED })
  const { result } = mountPlainHook(() => usePopupQueue<Name>(() => [
    { type: 'greeting', enabled: wanted.value.greeting, priority: 1, ...options.greeting },
    { type: 'news', enabled: wanted.value.news, priority: 2, ...options.news },
    { type: 'gift', enabled: wanted.value.gift, priority: 3, ...options.gift },
  ]))
  return { ...result, wanted }
}

it('shows one after the other, and one that is wanted anew again', async () => {
  const { activePopupType, closePopup, wanted } = openQueue()
  expect(activePopupType.value).toBe('news')
  closePopup()
  expect(activePopupType.value).toBe('greeting')
  closePopup()
  expect(activePopupType.value).toBeUndefined()

  wanted.value.news = false
  await nextTick()
  wanted.value.news = true
  expect(activePopupType.value).toBe('news')
})

it('counts down to the close, from the start after a more important one', async () => {
  const onClose = vi.fn()
  const { activePopupType, activePopupCountdownSeconds, closePopup, wanted } = openQueue({ news: { autoCloseMs: 5000, onClose } })
  expect(activePopupCountdownSeconds.value).toBe(5)
  await passTime(3000)
  // This changes the entries, but not the popup that is shown: its countdown has to go on.
  wanted.value.greeting = false
  await passTime(1000)
  expect(activePopupCountdownSeconds.value).toBe(1)

  wanted.value.gift = true
  await passTime(9000)
  expect(activePopupType.value).toBe('gift')
  closePopup()
  await passTime(4999)
  expect(onClose).not.toHaveBeenCalled()
  await passTime(1)
  expect(onClose.mock.calls).toEqual([['auto']])
  expect(activePopupType.value).toBeUndefined()
})

it('tells the close of a popup that has just switched itself off', () => {
  const onClose = vi.fn()
  const { closePopup, wanted } = openQueue({ news: { onClose } })
  wanted.value.news = false
  closePopup('news')
  expect(onClose).toHaveBeenCalledWith('manual')
})
