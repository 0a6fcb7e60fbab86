import type { ComponentInternalInstance, MaybeRef } from 'vue'
import { getCurrentInstance, nextTick, onBeforeUnmount, onMounted, unref } from 'vue'

interface ExposureOptions {
  instance?: ComponentInternalInstance | null
  selector: MaybeRef<string>
  /** Share of an element that must be seen. */
  threshold?: number
  initialRatio?: number
  /** False: watches one element and stops when it was seen. */
  observeAll?: boolean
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
  onExpose,
}: ExposureOptions) {
  const seen = new Set<string>()
  let observer: UniNamespace.IntersectionObserver | undefined

  function disconnect() {
    observer?.disconnect()
    observer = undefined
    seen.clear()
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

  onMounted(async () => {
    const target = unref(selector)
    if (!target) {
      console.warn('未指定观察目标选择器')
      return
    }
    await nextTick()
    if (instance?.isUnmounted)
      return
    observer = uni.createIntersectionObserver(instance?.proxy, { thresholds: [threshold], initialRatio, observeAll })
    observer.relativeToViewport().observe(target, check)
  })

  onBeforeUnmount(disconnect)

  return { disconnect }
}
