import type { MapEmit, MapRegion, MapSurface } from './map'
import { getCurrentInstance } from 'vue'
import { getElementOwner } from '@/platform/element-owner'

/** Tells that a move of the map begins or ends, and why. The phone app tells it in `detail`, WeChat beside that. */
export interface RegionEvent {
  type?: string
  causedBy?: string
  detail?: { type?: string, causedBy?: string }
}

let maps = 0

/** Moves the page host's map element, and reports where the customer has moved it. */
export function useHostMap(emit: MapEmit) {
  const id = `map-view-${++maps}`
  const component = getCurrentInstance()?.proxy
  const openContext = () => uni.createMapContext(id, getElementOwner(component))

  const surface: MapSurface = {
    moveTo: ({ latitude, longitude }) => new Promise((resolve, reject) =>
      openContext().moveToLocation({ latitude, longitude, success: () => resolve(), fail: reject })),
    // A call, because the phone app's map element ignores its property `include-points`.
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
