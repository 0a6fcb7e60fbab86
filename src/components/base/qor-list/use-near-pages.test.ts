import { expect, it } from 'vitest'
import { ref } from 'vue'
import { mountPlainHook } from '../../../../tests/host'
import { useNearPages } from './use-near-pages'

const SCREEN = 800

/** A long list whose pages have the given heights. */
function openPages(heights: number[]) {
  const pages = ref(heights)
  const { result: near } = mountPlainHook((): ReturnType<typeof useNearPages<number>> =>
    useNearPages(pages, SCREEN, async (): Promise<number[]> => near.nearPages.value.map(({ page }) => page)))
  const drawn = () => near.nearPages.value.map(({ index }) => index)
  return { near, drawn }
}

it('draws the pages near the screen and holds the others\' place', async () => {
  const heights = Array.from({ length: 100 }, (_, index) => index % 2 ? 500 : 700)
  const pageTops = heights.map((_, index) => heights.slice(0, index).reduce((sum, height) => sum + height, 0))
  const { near, drawn } = openPages(heights)

  for (let top = 0; top <= 59200; top += 300) {
    await near.drawNear(top)
    const [first, last] = [drawn()[0], drawn()[drawn().length - 1]]
    expect(near.heightBefore.value).toBe(pageTops[first])
    expect(pageTops[first]).toBeLessThanOrEqual(top)
    expect(pageTops[last] + heights[last]).toBeGreaterThanOrEqual(top + SCREEN)
    expect(drawn().length).toBeLessThan(9)
  }
})
