import { expect, it } from 'vitest'
import { layOutWaterfall } from './waterfall'

it('puts each card under the shortest column', () => {
  expect(layOutWaterfall([100, 50, 80], 7)).toEqual({
    spots: [{ column: 0, top: 0 }, { column: 1, top: 0 }, { column: 1, top: 57 }],
    height: 144,
  })
})
