import { expect, it } from 'vitest'
import { colorsOf, tintOf } from './rank-colors'

it('reads a level\'s colours, also with blanks around them or without one', () => {
  expect(colorsOf({ level_color: ' ', level_color1: ' #A87414 ' })).toMatchObject({ solidColor: '#A87414', gradientColor: 'linear-gradient(135deg, #FF974E, #A87414)' })
  expect(tintOf('#A87414')).toBe('rgba(168,116,20,0.08)')
  expect(tintOf(colorsOf().solidColor)).toBe('rgba(255,122,69,0.08)')
})
