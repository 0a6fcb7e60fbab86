import type { InjectionKey, Ref } from 'vue'
import { inject, provide, ref } from 'vue'

const OPEN_ROW: InjectionKey<Ref<string>> = Symbol('open row')

/** For a page that contains `<SwipeRow>`s: only one of them is open at a time. */
export function provideOpenRow() {
  const openRow = ref('')
  provide(OPEN_ROW, openRow)
  return { closeSwipes: () => void (openRow.value = '') }
}

export const useOpenRow = () => inject(OPEN_ROW)!
