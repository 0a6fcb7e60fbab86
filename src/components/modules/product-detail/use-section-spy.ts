import { computed, ref } from 'vue'
import { useGetRect } from '@/hooks/use-get-rect'
import { getNavBarHeight, getStatusBarHeight, toDevicePixels } from '@/utils/layout'

export interface SectionTab {
  /** Also the id of the section's element, which stands in the page's own template. */
  id: string
  name: string
}

interface Place { top: number, bottom: number }

/** Over this many device pixels of scrolling the bar turns white and shows its tabs. */
const BAR_TURNS_WHITE = 10
/** In design pixels: the row of tabs with its distance to a section that was scrolled to, and what counts as reached. */
const TABS_ROOM = 34
const REACHED_ROOM = 29

/** Knows which section of a goods' page is being read, and leads to the others. */
export function useSectionSpy(getTabs: () => SectionTab[]) {
  const { getRect } = useGetRect({ ofPage: true })
  const barHeight = getStatusBarHeight() + getNavBarHeight()
  let scrollTop = 0

  const isScrolled = ref(false)
  const currentId = ref('')
  /** On the page, in device pixels; none before the first measurement. */
  const places = ref<Map<string, Place>>()
  const tabs = computed(() => getTabs().filter(({ id }) => places.value?.has(id) ?? true))

  function update() {
    isScrolled.value = scrollTop > BAR_TURNS_WHITE
    const line = scrollTop + barHeight + toDevicePixels(REACHED_ROOM)
    const isReached = ({ id }: SectionTab) => (places.value?.get(id)?.bottom ?? 0) > line
    currentId.value = (places.value && tabs.value.find(isReached)?.id) ?? 'product'
  }
  update()

  function follow(offset: number) {
    scrollTop = offset
    update()
  }

  /** To be called when sections came, went or grew. */
  async function refreshNodesInfo() {
    try {
      const found = await getRect(getTabs().map(({ id }) => `#${id}`).join(), true, { absolute: true })
      places.value = new Map(found.map(({ id = '', top = 0, bottom = 0 }) => [id, { top, bottom }]))
      update()
    }
    catch (error) {
      // The page has closed, or holds nothing yet.
      console.warn('获取到的节点信息不是列表', error)
    }
  }

  async function scrollTo(id: string) {
    await refreshNodesInfo()
    const place = places.value?.get(id)
    if (place)
      uni.pageScrollTo({ scrollTop: Math.max(0, Math.ceil(place.top - barHeight - toDevicePixels(TABS_ROOM))), duration: 150 })
  }

  return { tabs, isScrolled, currentId, follow, refreshNodesInfo, scrollTo }
}
