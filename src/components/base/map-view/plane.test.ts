import { expect, it } from 'vitest'
import { fitCamera, toPlane, toPoint, worldSize } from './plane'

const SIZE = { width: 375, height: 300 }

it.each([
  ['a rider near the customer', [[24.4755, 118.1896], [24.4718, 118.1858]]],
  ['stores in far cities', [[24.4755, 118.1896], [38.917, 121.639], [22.54, 114.05]]],
  ['a single store', [[24.4755, 118.1896]]],
])('brings all points into view, as near as that goes: %s', (_, places) => {
  const points = places.map(([latitude, longitude]) => ({ latitude, longitude }))
  const camera = fitCamera(points, SIZE, 3, 40)!

  const isInView = (scale: number) => points.map(toPlane).every(({ x, y }) =>
    Math.abs(x - camera.x) * worldSize(scale) <= SIZE.width / 2 && Math.abs(y - camera.y) * worldSize(scale) <= SIZE.height / 2)
  expect(isInView(camera.scale)).toBe(true)
  expect(isInView(camera.scale + 2)).toBe(points.length === 1)
})

it('knows the place that a point on the plane stands for', () => {
  const { latitude, longitude } = toPoint(toPlane({ latitude: 24.475241, longitude: 118.189563 }))
  expect(latitude).toBeCloseTo(24.475241, 9)
  expect(longitude).toBeCloseTo(118.189563, 9)
})
