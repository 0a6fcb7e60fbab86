import { onlineManager } from '@tanstack/vue-query'
import { expect, it } from 'vitest'
import { useLostPictures } from './use-lost-pictures'

it('tries a lost picture again once the connection is back', () => {
  const { losePicture, sourceOf } = useLostPictures()
  losePicture('lost.png')
  onlineManager.setOnline(false)
  expect([sourceOf('lost.png'), sourceOf('seen.png')]).toEqual(['', 'seen.png'])
  onlineManager.setOnline(true)
  expect(sourceOf('lost.png')).toBe('lost.png')
})
