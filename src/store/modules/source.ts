import { defineStore } from 'pinia'
import { shallowRef } from 'vue'

/** The part of a screen that the user came through: a home module and its entry, as the services name them. */
export interface TrackSource {
  module_name?: string | null
  function_id?: string | null
  function_name?: string | null
}

export const useSourceStore = defineStore('source', () => {
  const currentSource = shallowRef<TrackSource | null>(null)

  function setSource(source: TrackSource) {
    currentSource.value = source
  }

  function clearSource() {
    currentSource.value = null
  }

  return { currentSource, setSource, clearSource }
})
