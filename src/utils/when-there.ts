import type { Ref } from 'vue'
import { watch } from 'vue'

/**
 * Uses what a template's ref holds: at once, or as soon as it is there. A component that comes into being
 * with its first use takes a moment, and in the mini program every component comes later than its page.
 */
export function whenThere<Item>(item: Ref<Item | undefined>, use: (item: Item) => void) {
  if (item.value)
    return use(item.value)
  const stop = watch(item, (arrived) => {
    if (!arrived)
      return
    stop()
    use(arrived)
  })
}
