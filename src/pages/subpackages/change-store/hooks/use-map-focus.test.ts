import { expect, it } from 'vitest'
import { nextTick, shallowReactive } from 'vue'
import { createHost, mountHook } from '../../../../../tests/host'

function storeAt(latitude: number, is_deliverable: boolean) {
  return { store_id: String(latitude), name: '', delivery_type_list: [], latitude, longitude: 118, is_deliverable }
}
const near = storeAt(24.1, true)
const far = storeAt(24.9, false)

async function openMap(places: { stores?: typeof near[], selected?: typeof near }) {
  createHost()
  const { useMapFocus } = await import('./use-map-focus')
  const shown = shallowReactive(places)
  const { result: { centre, includePoints } } = await mountHook(() => useMapFocus(shown))
  return { shown, centre, view: () => [centre.value?.latitude, includePoints.value.map(({ latitude }) => latitude)] }
}

it('begins at the store that the customer shops from, though it is far from the others', async () => {
  const { view } = await openMap({ stores: [near, far], selected: far })
  expect(view()).toEqual([24.9, [24.1]])
})

it('begins at the delivery address, and goes to the store that was chosen', async () => {
  const { shown, view } = await openMap({})
  const [home] = view()
  expect(view()).toEqual([expect.any(Number), []])
  shown.stores = []
  expect(view()).toEqual([home, [home]])
  Object.assign(shown, { stores: [far], selected: far })
  await nextTick()
  expect(view()).toEqual([24.9, [24.9]])
})

it('gives the chosen store the middle again when other stores come into view, while it is among them', async () => {
  const { shown, centre } = await openMap({ stores: [near, far], selected: far })
  const first = centre.value
  shown.stores = [far, near]
  await nextTick()
  const second = centre.value
  expect(second).toEqual(first)
  expect(second).not.toBe(first)
  shown.stores = [near]
  await nextTick()
  expect(centre.value).toBe(second)
})
