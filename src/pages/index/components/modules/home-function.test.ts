import { expect, it } from 'vitest'
import { findScene } from './home-function'

it.each([
  [null, undefined],
  [undefined, undefined],
  ['/pages/rank/index?id=1', undefined],
  ['/pages/index/index?scene=', ''],
  ['/pages/index/index?scene=A_scene=B', 'A_scene=B'],
])('finds in the path %s the scene %s', (path, scene) => {
  expect(findScene(path)).toBe(scene)
})
