import { expect, it } from 'vitest'
import { maskNickname } from './mask-nickname'

it.each([
  [undefined, '禾岚邻居'],
  ['', '禾岚邻居'],
  ['禾岚邻居', '禾岚邻居'],
  ['王', '*'],
  ['王五', '*五'],
  ['王小明', '王**明'],
  ['abcd', 'a**d'],
  ['abcde', 'a***de'],
  ['🍓莓🍓', '🍓**🍓'],
])('shows %s as %s', (nickname, shown) => {
  expect(maskNickname(nickname)).toBe(shown)
})
