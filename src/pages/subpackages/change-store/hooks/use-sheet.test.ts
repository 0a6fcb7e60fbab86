import { expect, it, vi } from 'vitest'
import { mountPlainHook } from '../../../../../tests/host'
import { useSheet } from './use-sheet'

const touch = (clientY: number) => ({ touches: [{ clientY }], changedTouches: [{ clientY }] })

it.each([
  ['a long pull down collapses it', true, 0, 100, 760, 600],
  ['a short pull down springs back', true, 0, 50, 880, 1000],
  ['a list that has scrolled keeps it open', true, 200, 100, 1000, 1000],
  ['a long pull up expands it', false, 0, -100, 840, 1000],
  ['a short pull up springs back', false, 0, -50, 720, 600],
  ['no pull draws it off the screen', false, 0, -500, 1030, 1000],
])('follows the finger: %s', (_, isExpanded, scrollTop, way, dragged, settled) => {
  vi.useFakeTimers()
  const { result: sheet } = mountPlainHook(useSheet)
  if (isExpanded)
    sheet.toggle()
  sheet.followList(scrollTop)

  sheet.start(touch(400))
  sheet.move(touch(400 + way / 2))
  sheet.move(touch(400 + way))
  vi.runAllTimers()
  expect(sheet.height.value).toBe(dragged)
  sheet.end()
  vi.runAllTimers()
  expect(sheet.height.value).toBe(settled)
})

it('expands when its list is scrolled, whatever the finger does then', () => {
  const { result: sheet } = mountPlainHook(useSheet)
  sheet.start(touch(400))
  sheet.move(touch(360))
  sheet.followList(10)
  sheet.move(touch(340))
  sheet.end()
  expect(sheet.height.value).toBe(1000)
})
