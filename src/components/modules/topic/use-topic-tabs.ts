import { onUnmounted, ref, watch } from 'vue'
import { useSections } from '@/hooks/page/use-sections'
import { getWindowInfo } from '@/utils/layout'

/** Of `TopicTabs`, in design pixels. */
export const TOPIC_TABS_HEIGHT = 44

/** So many design pixels below the tabs one reads. */
const READ_AHEAD = 10
/** Milliseconds without scrolling after which a page has come to rest. */
const REST = 100
/** By so much of the screen a page may shift by itself, to hold what is in sight while something above it grows. */
const SHIFT = 1 / 3
/** Each correction may draw further sections. */
const MOST_CORRECTIONS = 3
/** Device pixels that phones round off. */
const ROUNDING = 2

/**
 * The tabs of a topic follow its sections, and lead to them. Each section is an element of the page's own template
 * with the tab's id. `getCoveredHeight`: of the bars above the sections, with the tabs, in device pixels.
 */
export function useTopicTabs<Tab extends { id: string }>(getTabs: () => Tab[], getCoveredHeight: () => number) {
  const { currentId, hasBegun, end, measure, ...sections } = useSections(getTabs, getCoveredHeight, undefined, READ_AHEAD)
  const { windowHeight } = getWindowInfo()

  const current = ref('')
  watch(getTabs, (tabs) => {
    if (!tabs.some(({ id }) => id === current.value))
      current.value = tabs[0]?.id ?? ''
    measure()
  }, { immediate: true, flush: 'post' })

  let scrollTop = 0
  /** Where the tapped tab leads, until the page has come to rest. */
  let aim: { id: string, offset?: number, corrections: number } | undefined
  let resting: ReturnType<typeof setTimeout> | undefined

  function restSoon() {
    clearTimeout(resting)
    resting = setTimeout(rest, REST)
  }

  /** Sections that were drawn on the way may have turned out higher or lower than expected. */
  async function rest() {
    const reached = aim
    if (!reached) {
      await measure()
      return read()
    }
    const hasArrived = reached.offset !== undefined && Math.abs(scrollTop - reached.offset) <= windowHeight * SHIFT
    if (!hasArrived || reached.corrections === MOST_CORRECTIONS) {
      aim = undefined
      return
    }
    reached.corrections++
    reached.offset = await sections.goTo(reached.id)
    const isThere = reached.offset !== undefined && Math.abs(scrollTop - reached.offset) <= ROUNDING
    if (!isThere)
      restSoon()
    else if (aim === reached)
      aim = undefined
  }

  async function goTo(id: string) {
    const latest = aim = { id, offset: undefined as number | undefined, corrections: 0 }
    current.value = id
    latest.offset = await sections.goTo(id)
    restSoon()
  }

  function follow(offset: number) {
    scrollTop = offset
    sections.follow(offset)
    restSoon()
    read()
  }

  function read() {
    if (aim)
      return
    const tabs = getTabs()
    const isAtEnd = end.value > 0 && scrollTop + windowHeight + ROUNDING >= end.value
    const last = tabs.at(-1)?.id
    const inSight = currentId.value || (hasBegun.value ? last : tabs[0]?.id)
    current.value = (isAtEnd ? last : inSight) ?? ''
  }

  onUnmounted(() => clearTimeout(resting))

  return { current, follow, goTo, measure }
}
