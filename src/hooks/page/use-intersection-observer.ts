import type { ComponentInternalInstance, MaybeRef, MaybeRefOrGetter } from 'vue'
import { getCurrentInstance, nextTick, onBeforeUnmount, onMounted, toValue, unref, watch } from 'vue'

interface ExposureOptions {
  instance?: ComponentInternalInstance | null
  selector: MaybeRef<string>
  /** Share of an element that must be seen. */
  threshold?: number
  initialRatio?: number
  /** False: watches one element and stops when it was seen. */
  observeAll?: boolean
  /** What the elements are drawn from. The host knows only those that were there when it began: a change begins anew. */
  list?: MaybeRefOrGetter<unknown>
  onExpose: (key: string) => void
}

/** The host tells which element it was; its types don't. */
type Report = UniNamespace.ObserveResult & { id?: string, dataset?: { key?: string } }

/** Tells once for each element of the calling component that the user got to see it. */
export function useIntersectionObserver({
  instance = getCurrentInstance(),
  selector,
  threshold = 0.5,
  initialRatio = 0,
  observeAll = true,
  list,
  onExpose,
}: ExposureOptions) {
  const seen = new Set<string>()
  let observer: UniNamespace.IntersectionObserver | undefined

  function disconnect() {
    observer?.disconnect()
    observer = undefined
  }

  function check({ intersectionRatio, dataset, id }: Report) {
    const key = dataset?.key || id || Math.random().toString(36)
    if (seen.has(key) || intersectionRatio < threshold)
      return
    onExpose(key)
    seen.add(key)
    if (!observeAll)
      disconnect()
  }

  async function observe() {
    const target = unref(selector)
    if (!target)
      return console.warn('未指定观察目标选择器')
    await nextTick()
    if (instance?.isUnmounted)
      return
    disconnect()
    observer = uni.createIntersectionObserver(instance?.proxy, { thresholds: [threshold], initialRatio, observeAll })
    observer.relativeToViewport().observe(target, check)
  }

  onMounted(observe)
  if (list !== undefined)
    watch(() => toValue(list), () => (observeAll || !seen.size) && observe(), { flush: 'post' })

  onBeforeUnmount(disconnect)

  return { disconnect }
}
