import type { Ref } from 'vue'
import { watch } from 'vue'

/**
 * Calls `use` with the component in a template's ref: at once, or as soon as it exists. A component that is drawn with
 * its first use takes a moment, and in the mini program every component is created after its page.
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
