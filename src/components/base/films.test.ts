import { expect, it } from 'vitest'
import { nextTick, ref } from 'vue'
import { createHost, fire, mountHook } from '../../../tests/host'

it('lets films play over a page with an open popup', async () => {
  createHost()
  const { isPageCovered } = await import('./films')
  const { usePopup } = await import('./qor-popup/use-popup')
  const { result } = await mountHook(() => usePopup({ position: 'bottom', isConfirmClosePop: true, isMaskClick: true, disabled: false }, () => {}))
  result.open()
  await nextTick()
  expect(isPageCovered.value).toBe(true)
  await fire('hide')
  await nextTick()
  expect(isPageCovered.value).toBe(false)
})

it('lets films make way for what lies over its page, as long as that page is shown', async () => {
  createHost()
  const { coverFilms, isPageCovered } = await import('./films')
  const isShown = ref(false)
  const { unmount } = await mountHook(() => coverFilms(() => isShown.value))
  const seen = [isPageCovered.value]
  const see = async (change: () => unknown) => {
    await change()
    await nextTick()
    seen.push(isPageCovered.value)
  }
  await see(() => isShown.value = true)
  await see(() => fire('hide'))
  await see(() => fire('show'))
  await see(unmount)
  expect(seen).toEqual([false, true, false, true, false])
})
