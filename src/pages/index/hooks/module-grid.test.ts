import type { IndexModule } from '@/api/home'
import { expect, it } from 'vitest'
import { isFullWidthModule, limitTopics } from './module-grid'

it.each([
  ['category scene_guide topic waistad', 'row half half row'],
  ['roll scene_guide promotion category', '- row - row'],
  ['waistad topic try_activity cook_book_plan', 'row half half row'],
  ['scene_guide topic book cook_book_plan try_activity', 'half half - half half'],
])('fills the rows of %s', (keys, widths) => {
  const modules = keys.split(' ').map(module_key => ({ module_key }) as IndexModule)
  expect(widths.split(' ').map(width => width === 'row')).toEqual(modules.map((_, place) => isFullWidthModule(modules, place)))
})

it.each([
  [3, 0, 2],
  [1, 0, 1],
  [5, 2, 2],
  [2, 3, 1],
  [0, 0, 0],
])('of %i topics beside %i others shows %i', (count, others, shown) => {
  const topics = Array.from({ length: count }, (_, at) => ({ advert_id: String(at), name: '', pic_url: '' }))
  expect(limitTopics(topics, others)).toHaveLength(shown)
})
