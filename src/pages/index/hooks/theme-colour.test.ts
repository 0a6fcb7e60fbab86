import { expect, it } from 'vitest'
import { readColour } from './theme-colour'

it.each([' #67A875 ', '#f008', 'Tomato', 'rebeccapurple', 'rgba(0, 0, 0, .5)', 'rgb(0 0 0 / 50%)', 'hsl(-120deg, 50%, 50%)', 'oklch(0.7 0.1 150)'])('takes %j for a colour', (typed) => {
  expect(readColour(typed)).toBe(typed.trim().toLowerCase())
})

it.each(['', '67A875', '#67A87', 'none', 'rgb(1, 2)', 'rgb(123)', 'red; display: none', 0, null, {}])('takes %j for none', (typed) => {
  expect(readColour(typed)).toBeUndefined()
})
