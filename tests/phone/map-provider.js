/** Replaces the script of the map's provider: draws nothing, but raises events when the map is moved or zoomed. */
class Thing {
  listeners = {}
  raise = name => [...this.listeners[name] ?? []].forEach(listener => listener())
  setMap() {}
}

class LatLng {
  constructor(lat, lng) {
    Object.assign(this, { lat, lng, getLat: () => lat, getLng: () => lng })
  }
}

class SilentMap extends Thing {
  constructor(_, { center, zoom }) {
    super()
    Object.assign(this, { center, zoom })
    // So that the test can drag the map.
    window.map = this
    setTimeout(this.raise, 0, 'bounds_changed')
  }

  getCenter = () => this.center
  getZoom = () => this.zoom

  setCenter(center) {
    this.center = center
    setTimeout(this.raise, 0, 'center_changed')
  }

  setZoom(zoom) {
    this.zoom = zoom
    setTimeout(this.raise, 0, 'zoom_changed')
  }

  dragBy(latitude) {
    this.center = new LatLng(this.center.lat + latitude, this.center.lng)
    this.raise('dragend')
  }
}

const event = {
  addListener({ listeners }, name, listener) {
    (listeners[name] ??= []).push(listener)
    return { remove: () => listeners[name] = listeners[name].filter(other => other !== listener) }
  },
}

window.qq = { maps: new Proxy({ LatLng, Map: SilentMap, event }, { get: (maps, name) => maps[name] ??= class extends Thing {} }) }
setTimeout(() => window.__map_callback__qq())
