import { defineStore } from 'pinia'
import { shallowRef } from 'vue'

/** The part of a page from which the customer came, as the services name it: a module and the entry tapped there. */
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
