import { debounce, throttle } from 'es-toolkit'
import { nextTick, onUnmounted, ref, watch } from 'vue'
import { BusinessTypeName } from '@/constants/delivery'
import { toDevicePixels } from '@/utils/layout'

export interface SectionTabs {
  tabs: string[]
  /** How far the list is scrolled, and where the sections begin in it, in device pixels. */
  scrollTop: number
  nationwideTop: number
  presaleTop: number
}

const ANCHORS: Record<string, string> = {
  [BusinessTypeName.INSTANT_DELIVERY]: 'hours',
  [BusinessTypeName.SCHEDULED_DELIVERY]: 'hours',
  [BusinessTypeName.PRE_SALE]: 'presale',
  [BusinessTypeName.NATIONWIDE_DELIVERY]: 'nationwide',
}

const SETTLING = 300
/** How long the list takes to reach a tapped section, in ms. In a long cart, it scrolls there in two steps. */
const LONGEST_SCROLL = 1000

/** Marks the tab of the section that the customer sees, and scrolls to a section when they tap its tab. */
export function useSectionTabs(settings: SectionTabs, onTap: (anchor: string) => void) {
  const active = ref(0)
  /** Set while the list scrolls to a tapped section. Until it is there, scrolling does not change the marked tab. */
  let isScrolling = false
  let evaluation: ReturnType<typeof setTimeout> | undefined
  let scrolling: ReturnType<typeof setTimeout> | undefined

  function followScroll() {
    const { tabs, scrollTop, presaleTop, nationwideTop } = settings
    if (tabs.length < 2)
      return
    const reached = ([name, top]: readonly [BusinessTypeName, number]) =>
      tabs.includes(name) && scrollTop >= top - toDevicePixels(8)
    const last = ([[BusinessTypeName.PRE_SALE, presaleTop], [BusinessTypeName.NATIONWIDE_DELIVERY, nationwideTop]] as const).find(reached)
    active.value = last ? tabs.indexOf(last[0]) : 0
  }

  const follow = throttle(followScroll, 100, { edges: ['leading'] })

  function followSoon() {
    clearTimeout(evaluation)
    if (settings.tabs.length > 1)
      evaluation = setTimeout(() => isScrolling || followScroll(), SETTLING)
  }

  watch(() => settings.scrollTop, () => isScrolling || follow())
  watch(() => settings.tabs, () => {
    active.value = 0
    followSoon()
  })
  watch(() => [settings.presaleTop, settings.nationwideTop], () => nextTick(followSoon))

  const select = debounce((index: number) => {
    if (settings.tabs.length < 2 || index === active.value)
      return
    isScrolling = true
    active.value = index
    onTap(ANCHORS[settings.tabs[index]] ?? '')
    clearTimeout(scrolling)
    scrolling = setTimeout(() => {
      isScrolling = false
      // The customer may have scrolled on meanwhile.
      followSoon()
    }, LONGEST_SCROLL)
  }, 100)

  onUnmounted(() => {
    clearTimeout(evaluation)
    clearTimeout(scrolling)
    select.cancel()
  })

  return { active, select }
}
