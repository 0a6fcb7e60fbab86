import { expect, it, vi } from 'vitest'
import { useShareImageCache } from './use-share-image-cache'

/** Returns a `draw` function whose drawing ends when the test calls `end`. */
function createDrawing() {
  const ends: ((picture?: string) => void)[] = []
  const draw = vi.fn(() => new Promise<string | undefined>(resolve => ends.push(resolve)))
  return { draw, end: (picture?: string) => ends.shift()?.(picture) }
}

it('draws once for all who share, also later', async () => {
  const { draw, end } = createDrawing()
  const { build } = useShareImageCache(draw)
  const shares = Promise.all([build(), build()])
  end('poster')
  expect(await shares).toEqual(['poster', 'poster'])
  expect(await build()).toBe('poster')
  expect(draw).toHaveBeenCalledTimes(1)
})

it('keeps no picture of what has changed while it was drawn', async () => {
  const { draw, end } = createDrawing()
  const { build, reset } = useShareImageCache(draw)
  const old = build()
  reset()
  const present = build()
  end('old')
  expect(await old).toBeUndefined()
  end('new')
  expect(await present).toBe('new')
  expect(await build()).toBe('new')
  expect(draw).toHaveBeenCalledTimes(2)
})

it.each([
  ['nothing was drawn', async () => undefined],
  ['drawing failed', () => Promise.reject(new Error('no canvas'))],
])('tries again after %s', async (_, first) => {
  const draw = vi.fn<() => Promise<string | undefined>>().mockImplementationOnce(first).mockResolvedValue('poster')
  const { build } = useShareImageCache(draw)
  expect(await build()).toBeUndefined()
  expect(await build()).toBe('poster')
})
