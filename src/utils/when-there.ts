import type { ComponentPublicInstance, Ref } from 'vue'
import { watch } from 'vue'

/** The mini program does not empty the ref of a component that `v-if` has taken away. */
function hasGone(item: unknown) {
  const { $: component }: Partial<ComponentPublicInstance> = new Object(item)
  return Boolean(component?.isUnmounted)
}

/**
 * Uses what a template's ref holds: at once, or as soon as it is there. A component that comes into being
 * with its first use takes a moment, and in the mini program every component comes later than its page.
 */
export function whenThere<Item>(item: Ref<Item | undefined>, use: (item: Item) => void) {
  if (item.value && !hasGone(item.value))
    return use(item.value)
  const stop = watch(item, (arrived) => {
    if (!arrived)
      return
    stop()
    use(arrived)
  })
}
