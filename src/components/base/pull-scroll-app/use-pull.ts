import { throttle } from 'es-toolkit'
import { computed, onUnmounted, ref, watch } from 'vue'

type End = 'prev' | 'next'

export interface PullSettings {
  hasPrev: boolean
  hasNext: boolean
  /** Has to change when the content is replaced. */
  resetKey?: unknown
  tipTexts?: Partial<typeof TIP_TEXTS>
}

export interface PullEmit {
  (event: End): void
}

/** How much of the content lies outside its box, in device pixels. */
export interface HiddenContent {
  above: number
  below: number
}

const TIP_TEXTS = {
  prev: '下拉加载更多',
  prevReady: '松开立即加载',
  prevEnd: '已经到顶了',
  next: '上拉加载更多',
  nextReady: '松开立即加载',
  nextEnd: '到底了',
}

export const TIP_HEIGHT = 40
/** How far the content has to be pulled so that other content is loaded when the finger leaves, in device pixels. */
const RELEASE_DISTANCE = 50
const LONGEST_PULL = 90
/** The content moves half as far as the finger. */
const RESISTANCE = 0.5
/** The time between two moves of the content, in ms. A transition makes the way between them smooth. */
const UPDATE_INTERVAL = 60

/** Asks for the previous or the next content when the customer pulls the current one beyond its top or end. */
export function usePull(settings: PullSettings, emit: PullEmit) {
  /** How far the content is pulled down; negative: up. */
  const pull = ref(0)
  /** Whether the previous or the next content is being loaded; undefined if neither is. */
  const loading = ref<End>()

  let hidden: HiddenContent = { above: 0, below: Number.POSITIVE_INFINITY }
  /** Where the finger was when the content's end came in sight. */
  const starts: Partial<Record<End, number>> = {}

  const has = (end: End) => end === 'prev' ? settings.hasPrev : settings.hasNext
  const pulledEnd = computed(() => Math.abs(pull.value) < RELEASE_DISTANCE ? undefined : pull.value > 0 ? 'prev' : 'next')

  function tipOf(end: End) {
    const texts = { ...TIP_TEXTS, ...settings.tipTexts }
    if (loading.value === end)
      return '正在加载...'
    if (!has(end))
      return texts[`${end}End`]
    return pulledEnd.value === end ? texts[`${end}Ready`] : texts[end]
  }

  const moveTo = throttle((distance: number) => void (pull.value = distance), UPDATE_INTERVAL)

  /** How far the finger has gone beyond an end. */
  function distanceFrom(end: End, y: number) {
    const isInSight = (end === 'prev' ? hidden.above : hidden.below) < 1
    const start = starts[end] ?? y
    const distance = end === 'prev' ? y - start : start - y
    starts[end] = isInSight ? (distance < 0 ? y : start) : undefined
    return isInSight ? Math.max(distance, 0) : 0
  }

  function move(y: number) {
    if (loading.value)
      return
    const distance = (distanceFrom('prev', y) - distanceFrom('next', y)) * RESISTANCE
    moveTo(Math.max(-LONGEST_PULL, Math.min(distance, LONGEST_PULL)))
  }

  function release() {
    delete starts.prev
    delete starts.next
    moveTo.flush()
    if (loading.value)
      return
    const end = pulledEnd.value
    if (!end || !has(end))
      return void (pull.value = 0)
    loading.value = end
    pull.value = end === 'prev' ? TIP_HEIGHT : -TIP_HEIGHT
    emit(end)
  }

  watch(() => settings.resetKey, () => {
    moveTo.cancel()
    loading.value = undefined
    pull.value = 0
  })
  onUnmounted(moveTo.cancel)

  return {
    pull,
    topTip: computed(() => tipOf('prev')),
    bottomTip: computed(() => tipOf('next')),
    measure: (content: HiddenContent) => void (hidden = content),
    move,
    release,
  }
}
