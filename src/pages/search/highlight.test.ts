import { expect, it } from 'vitest'
import { highlight } from './highlight'

it.each([
  ['Ab.c fresh', 'b.c', 'A[b.c] fresh'],
  ['Abxc fresh', 'b.c', 'Abxc fresh'],
  ['Ab.c fresh ab', 'AB', '[Ab].c fresh [ab]'],
  ['草莓（大）', '（大', '草莓[（大]）'],
  ['草莓', '', '草莓'],
])('in %s marks %s', (text, keyword, marked) => {
  expect(highlight(text, keyword).map(part => part.isMatch ? `[${part.text}]` : part.text).join('')).toBe(marked)
})
