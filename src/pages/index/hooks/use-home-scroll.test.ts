import { expect, it } from 'vitest'
import { ref } from 'vue'
import { mountHook } from '../../../../tests/host'
import { useHomeScroll } from './use-home-scroll'

it('knows its place after another page lay above it', async () => {
  const isPageShown = ref(true)
  const { result: { followScroll, isScrolled } } = await mountHook(() => useHomeScroll(isPageShown, () => undefined))
  followScroll({ scrollTop: 700 })
  isPageShown.value = false
  followScroll({ scrollTop: 0 })
  isPageShown.value = true
  expect(isScrolled.value).toBe(true)
})
