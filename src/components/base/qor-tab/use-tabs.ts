import { computed, nextTick, onMounted, ref, watch } from 'vue'

export interface Tab {
  /** Also the name of the slot for the tab's content. */
  key: string
  name: string
  /** A number beside the name, of what waits in the tab. 0 is not shown. */
  badge?: number
}

export interface TabSettings {
  tabs: Tab[]
  current?: string
  defaultTab?: string
}

export interface SwiperChange {
  detail: { current: number, source: string }
}

export function useTabs(settings: TabSettings, emitChange: (key: string) => void) {
  const activeKey = ref(settings.current ?? settings.defaultTab ?? settings.tabs[0]?.key)
  const activeIndex = computed(() => settings.tabs.findIndex(({ key }) => key === activeKey.value))
  /** The element that the strip scrolls to. */
  const scrollTarget = ref('')

  async function showActiveTab() {
    if (activeIndex.value < 0)
      return
    // Only a new target makes the strip scroll.
    scrollTarget.value = ''
    await nextTick()
    scrollTarget.value = `qor-tab-${activeKey.value}`
  }

  watch(() => settings.current, (key) => {
    if (key)
      activeKey.value = key
  })
  watch(activeKey, showActiveTab, { flush: 'post' })
  onMounted(() => nextTick(showActiveTab))

  function select(key: string) {
    activeKey.value = key
    emitChange(key)
  }

  /** Takes only the customer's swipes, because the swiper also reports changes that the app has made. */
  function swipe({ detail }: SwiperChange) {
    if (detail.source === 'touch')
      select(settings.tabs[detail.current].key)
  }

  return { activeKey, activeIndex, scrollTarget, select, swipe }
}
