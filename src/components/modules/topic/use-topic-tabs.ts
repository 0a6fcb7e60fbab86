import { onUnmounted, ref, watch } from 'vue'
import { useSections } from '@/hooks/page/use-sections'
import { getWindowInfo } from '@/utils/layout'

/** The height of `TopicTabs`, in design pixels. */
export const TOPIC_TABS_HEIGHT = 44

/** How far below the tabs the customer is assumed to read, in design pixels. */
const READ_AHEAD = 10
/** How long a page has to stand still to count as resting, in ms. */
const REST = 100
/** How far a page may shift by itself to keep its content in place while something above grows, in screen heights. */
const SHIFT = 1 / 3
/** The most corrections after one tap. Each may draw further sections, which make another correction necessary. */
const MOST_CORRECTIONS = 3
/** How far phones may round a position, in device pixels. */
const ROUNDING = 2

/**
 * Selects the tab of the section that the customer is reading, and scrolls to the section of a tapped tab. Each section
 * has to be an element in the page's own template, with the tab's id. `getCoveredHeight` returns the height of the bars
 * above the sections, including the tabs, in device pixels.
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
  /** Where the tapped tab leads; undefined once the page rests there or somewhere else. */
  let aim: { id: string, offset?: number, corrections: number } | undefined
  let resting: ReturnType<typeof setTimeout> | undefined

  function restSoon() {
    clearTimeout(resting)
    resting = setTimeout(rest, REST)
  }

  /** Checks where the page has stopped, because sections drawn on the way may be higher or lower than expected. */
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
