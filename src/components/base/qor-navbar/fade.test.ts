import { expect, it } from 'vitest'
import { fadeNavbar } from './fade'

it.each([
  ['transparent', '#fff', 0, 'transparent', '#fff'],
  ['transparent', '#fff', 25, 'rgba(255, 255, 255, 0.5)', '#fff'],
  ['transparent', '#fff', 400, 'rgba(255, 255, 255, 1)', '#fff'],
  ['transparent', '#fff', -30, 'rgba(255, 255, 255, 0)', '#fff'],
  ['#fff', '#fff', 25, '#fff', '#fff'],
  ['#fff', '#fff', 26, '#fff', '#000'],
  ['#005A46', '#fff', 80, '#005A46', '#fff'],
])('a %s bar with %s text after %i pixels: %s, %s', (bgColor, fontColor, scrollTop, background, color) => {
  expect(fadeNavbar({ bgColor, fontColor, scrollTop })).toEqual({ background, color })
})

it('leaves a bar clear as long as the page wants, then turns it white at once', () => {
  const bar = (scrollTop: number) => fadeNavbar({ bgColor: 'transparent', fontColor: '#fff', scrollTop, whiteFrom: 91 })
  expect(bar(90)).toEqual({ background: 'transparent', color: '#fff' })
  expect(bar(91)).toEqual({ background: '#fff', color: '#000' })
})
