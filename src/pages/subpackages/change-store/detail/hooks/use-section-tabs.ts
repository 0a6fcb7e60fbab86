import type { Ref } from 'vue'
import { computed, nextTick, ref, watch } from 'vue'
import { useGetRect } from '@/hooks/use-get-rect'

/** `id` is also the id of the section's element. */
export interface Section {
  id: string
  title: string
  count?: number
}

interface Place {
  top: number
  bottom: number
}

/**
 * Tabs for the sections of a long page, which stay under the page's bar once they have reached it.
 * The row stands in an element "tabs", which keeps its place on the page.
 */
export function useSectionTabs(sections: Ref<Section[]>, barHeight: number) {
  const { getRect } = useGetRect()
  const isFixed = ref(false)
  const currentId = ref('')
  const hasTabs = computed(() => sections.value.length > 1)
  let scrollTop = 0
  /** On the page, in device pixels. */
  let row: Place | undefined
  let places: Place[] = []

  function update() {
    const line = scrollTop + barHeight
    isFixed.value = hasTabs.value && row !== undefined && line >= row.top
    const reached = line + (row ? row.bottom - row.top : 0)
    const current = isFixed.value ? places.findIndex(({ bottom }) => bottom > reached) : 0
    currentId.value = sections.value.at(current)?.id ?? ''
  }

  const readPlace = async (selector: string): Promise<Place> => {
    const { top = 0, bottom = 0 } = await getRect(selector, false, { absolute: true })
    return { top, bottom }
  }

  async function measure() {
    if (!hasTabs.value)
      return
    await nextTick()
    try {
      [row, ...places] = await Promise.all(['tabs', ...sections.value.map(({ id }) => id)].map(id => readPlace(`#${id}`)))
    }
    catch (error) {
      // The page is not on the screen now.
      console.warn(error)
    }
    update()
  }

  watch(sections, measure, { immediate: true, flush: 'post' })
  // What stands above and between may have grown since.
  watch(isFixed, measure)

  function follow(offset: number) {
    scrollTop = offset
    update()
  }

  async function goTo(id: string) {
    await measure()
    const place = places[sections.value.findIndex(section => section.id === id)]
    if (row && place)
      uni.pageScrollTo({ scrollTop: Math.ceil(place.top - barHeight - (row.bottom - row.top)), duration: 100 })
  }

  return { hasTabs, isFixed, currentId, follow, goTo }
}
