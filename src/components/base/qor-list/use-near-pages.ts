import type { Ref } from 'vue'
import { computed, ref, watch } from 'vue'

/** So many screens are drawn above and below the one that is seen. */
const SCREENS_AHEAD = 1.5

const sum = (heights: number[]) => heights.reduce((total, height) => total + height, 0)

/**
 * Of a long list's pages those near the screen; the others leave a gap of their height.
 * `measure` reads the heights of the pages drawn at the moment.
 */
export function useNearPages<Page>(pages: Ref<Page[]>, screenHeight: number, measure: () => Promise<number[]>) {
  const measured = ref<number[]>([])
  const near = ref({ first: 0, end: 1 })
  let offset = 0

  // Pages not drawn yet are taken for as high as the others.
  const heights = computed(() => {
    const known = measured.value.filter(Boolean)
    const usual = known.length ? sum(known) / known.length : screenHeight
    return pages.value.map((_, index) => measured.value[index] || usual)
  })

  function findNear() {
    const top = offset - SCREENS_AHEAD * screenHeight
    const bottom = offset + (1 + SCREENS_AHEAD) * screenHeight
    let pageTop = 0
    let first = 0
    let end = 0
    heights.value.forEach((height, index) => {
      if (pageTop + height < top)
        first = index + 1
      if (pageTop < bottom)
        end = index + 1
      pageTop += height
    })
    first = Math.min(first, Math.max(pages.value.length - 1, 0))
    return { first, end: Math.max(end, first + 1) }
  }

  /** Before a page goes its height is read, so that the gap it leaves moves nothing. */
  async function update() {
    const { first, end } = findNear()
    if (first === near.value.first && end === near.value.end)
      return
    const from = near.value.first
    const drawn = await measure()
    if (from === near.value.first)
      drawn.forEach((height, index) => measured.value[from + index] = height || measured.value[from + index])
    near.value = findNear()
  }

  function drawNear(scrollTop: number) {
    offset = scrollTop
    return update()
  }

  watch(() => pages.value.length, update, { flush: 'post' })

  return {
    nearPages: computed(() => pages.value
      .slice(near.value.first, near.value.end)
      .map((page, index) => ({ page, index: near.value.first + index }))),
    heightBefore: computed(() => sum(heights.value.slice(0, near.value.first))),
    heightAfter: computed(() => sum(heights.value.slice(near.value.end))),
    drawNear,
  }
}
