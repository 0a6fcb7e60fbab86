import type { useScrollTop } from './use-scroll-top'
import { computed, nextTick, ref } from 'vue'
import { toDevicePixels } from '@/utils/layout'
import { useGetRect } from './use-get-rect'

/** In design pixels: a section is left shortly after its end has gone under what covers it. */
const END_ROOM = 5

/**
 * Knows which section of a long page is being read, and leads to the others. A section's `id` is also that of its
 * element, which stands in the page's own template.
 * `getCoveredHeight` tells how much of the screen lies under bars, in device pixels. A page whose content lies in a
 * scroll area of its own hands in what moves that. `readAhead`: so many design pixels below the bars one reads.
 */
export function useSections<Section extends { id: string }>(
  getSections: () => Section[],
  getCoveredHeight: () => number,
  area?: Pick<ReturnType<typeof useScrollTop>, 'scrollTo'>,
  readAhead = 0,
) {
  const { getRect } = useGetRect({ ofPage: true })
  let scrollTop = 0

  /** From the start of what scrolls, in device pixels; none before the first measurement. */
  const places = ref<Map<string, { top: number, bottom: number }>>()
  /** Those that the page holds now. */
  const sections = computed(() => getSections().filter(({ id }) => places.value?.has(id) ?? true))
  /** Empty before the first measurement and beyond the last section. */
  const currentId = ref('')
  /** Where the last section ends; 0 before the first measurement. */
  const end = computed(() => Math.max(0, ...[...places.value?.values() ?? []].map(({ bottom }) => bottom)))
  /** The first section has come under the bars. */
  const hasBegun = ref(false)

  function update() {
    const line = scrollTop + getCoveredHeight()
    const placeOf = ({ id }: Section) => places.value?.get(id)
    const [first] = sections.value
    hasBegun.value = first !== undefined && line >= (placeOf(first)?.top ?? Infinity)
    currentId.value = sections.value.find(section => (placeOf(section)?.bottom ?? 0) > line + toDevicePixels(readAhead - END_ROOM))?.id ?? ''
  }

  function follow(offset: number) {
    scrollTop = offset
    update()
  }

  /** To be called when sections came, went or grew. */
  async function measure() {
    const ids = getSections().map(({ id }) => `#${id}`)
    if (!ids.length)
      return
    await nextTick()
    try {
      const found = await getRect(ids.join(), true, { absolute: !area })
      const above = area ? scrollTop : 0
      places.value = new Map(found.map(({ id = '', top = 0, bottom = 0 }) => [id, { top: top + above, bottom: bottom + above }]))
      update()
    }
    catch (error) {
      // The page has closed, or holds nothing yet.
      console.warn('获取到的节点信息不是列表', error)
    }
  }

  /** Tells the offset that it leads to; none when the page lacks the section. */
  async function goTo(id: string) {
    await measure()
    const place = places.value?.get(id)
    if (!place)
      return
    const offset = Math.max(0, Math.ceil(place.top - getCoveredHeight()))
    if (area)
      area.scrollTo(offset)
    else
      uni.pageScrollTo({ scrollTop: offset, duration: 150 })
    return offset
  }

  return { sections, currentId, hasBegun, end, follow, measure, goTo }
}
