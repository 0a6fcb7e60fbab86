import { expect, it } from 'vitest'
import { countCharacters } from './count-characters'

it.each([
  [undefined, 0],
  ['ab🍓\n', 3],
  ['\r\u2028 \u2029', 1],
  ['🍓'.repeat(300), 300],
])('counts %j as %i', (text, count) => {
  expect(countCharacters(text)).toBe(count)
})
