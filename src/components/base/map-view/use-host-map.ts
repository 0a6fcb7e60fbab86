import type { MapEmit, MapRegion, MapSurface } from './map'
import { getCurrentInstance } from 'vue'
import { getElementOwner } from '@/platform/element-owner'

/** The hosts put the facts in different places. */
export interface RegionEvent {
  type?: string
  causedBy?: string
  detail?: { type?: string, causedBy?: string }
}

let maps = 0

/** Moves the host's map element, and tells where the customer moved it. */
export function useHostMap(emit: MapEmit) {
  const id = `map-view-${++maps}`
  const component = getCurrentInstance()?.proxy
  const openContext = () => uni.createMapContext(id, getElementOwner(component))

  const surface: MapSurface = {
    moveTo: ({ latitude, longitude }) => new Promise((resolve, reject) =>
      openContext().moveToLocation({ latitude, longitude, success: () => resolve(), fail: reject })),
    // The phone app's element drops the property of this name.
    fit: (points, edge) => openContext().includePoints({ points, padding: [edge, edge, edge, edge] }),
  }

  const readRegion = () => new Promise<MapRegion>((resolve, reject) => {
    const context = openContext()
    context.getCenterLocation({
      success: ({ latitude, longitude }) => context.getScale({
        success: ({ scale }) => resolve({ latitude, longitude, scale }),
        fail: reject,
      }),
      fail: reject,
    })
  })

  async function changeRegion({ type, causedBy, detail }: RegionEvent) {
    const isOwnMove = ['drag', 'scale'].includes(detail?.causedBy ?? causedBy ?? '')
    if (![type, detail?.type].includes('end') || !isOwnMove)
      return
    try {
      emit('regionChange', await readRegion())
    }
    catch (error) {
      console.error('map region', error)
    }
  }

  return { id, surface, changeRegion }
}
