import { expect, it } from 'vitest'
import { defineComponent, h, nextTick, ref } from 'vue'
import { fire, mountPlainHook } from '../../../tests/host'
import { usePageShown } from './use-page-shown'

it('is known also to what appears on a page that the customer has left', async () => {
  const isThere = ref(false)
  let isPageShown = ref<boolean>()
  const Late = defineComponent(() => {
    isPageShown = usePageShown()
    return () => null
  })
  mountPlainHook(usePageShown, () => isThere.value ? h(Late) : null)
  await fire('hide')
  isThere.value = true
  await nextTick()
  expect(isPageShown.value).toBe(false)
  await fire('show')
  expect(isPageShown.value).toBe(true)
})
