import { expect, it } from 'vitest'
import { computed } from 'vue'
import { createHost, mountPlainHook } from '../../../tests/host'
import { useStretches } from './use-stretches'

it('draws the rows near the screen, and holds the place of the others', () => {
  const { uni } = createHost({ page: 'pages/index/index' })
  const { windowHeight } = uni.getWindowInfo()
  const rowHeight = windowHeight / 4
  const rows = Array.from({ length: 10 }, (_, index) => index)
  const { result: { stretches, showNear } } = mountPlainHook(() => useStretches(computed(() => [rows]), () => rowHeight))
  const seen = () => stretches.value[0].map(({ rows, gap }) => gap || rows)

  expect(seen()).toEqual([[0, 1, 2, 3], 4 * rowHeight, 2 * rowHeight])
  showNear('0-1', true, 0)
  expect(seen()).toEqual([[0, 1, 2, 3], [4, 5, 6, 7], 2 * rowHeight])
  // The gap is as high as the rows were, so nothing moves.
  showNear('0-0', false, 777)
  expect(seen()).toEqual([777, [4, 5, 6, 7], 2 * rowHeight])
})
