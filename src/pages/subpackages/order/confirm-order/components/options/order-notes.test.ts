import { expect, it } from 'vitest'
import { addToNote, cleanNote } from './order-notes'

it.each([
  ['  放门口 \n 谢谢  ', '放门口 谢谢'],
  ['不要\n按铃', '不要按铃'],
  ['轻放　　易碎\u00A0品', '轻放 易碎 品'],
  ['\t \n', ''],
])('cleans %j', (typed, note) => {
  expect(cleanNote(typed)).toBe(note)
})

it('adds to what stands there, and never splits a character at the end', () => {
  expect(addToNote('', ' 放门口 ')).toBe('放门口')
  expect(addToNote('放门口', '放门口')).toBe('放门口；放门口')
  expect([...addToNote('一'.repeat(47), '二🍎三')]).toEqual([...'一'.repeat(47), '；', '二', '🍎'])
})
