import { expect, it, vi } from 'vitest'
import { createHost, mountPlainHook } from '../../../../tests/host'
import { toHostMarker } from './host-content'
import { useHostMap } from './use-host-map'

interface Answers { success: (answer: object) => void }

it.each([
  ['the phone app\'s map was moved', { type: 'end', detail: { type: 'end', causedBy: 'drag' } }, true],
  ['WeChat\'s map was zoomed', { type: 'end', causedBy: 'scale' }, true],
  ['the move begins', { type: 'begin', causedBy: 'gesture' }, false],
  ['the app moved the map', { type: 'end', causedBy: 'update' }, false],
])('tells the new middle once the customer has moved the map: %s', async (_, event, isTold) => {
  createHost()
  Object.assign(uni, {
    createMapContext: () => ({
      getCenterLocation: ({ success }: Answers) => success({ latitude: 24.5, longitude: 118.2, errMsg: 'ok' }),
      getScale: ({ success }: Answers) => success({ scale: 17 }),
    }),
  })
  const emit = vi.fn()
  const { result } = mountPlainHook(() => useHostMap(emit))
  await result.changeRegion(event)
  expect(emit.mock.calls).toEqual(isTold ? [['regionChange', { latitude: 24.5, longitude: 118.2, scale: 17 }]] : [])
})

it('shows the words of a label as they are, though the phone app\'s map reads HTML', () => {
  const label = { anchorX: 0, anchorY: 0, lines: [[{ text: '<img src=x onerror=alert(1)>' }]] }
  const marker = toHostMarker({ id: 1, latitude: 0, longitude: 0, iconPath: '', width: 1, height: 1, label })
  expect(marker.label?.content).not.toContain('<img')
})
