import { createPinia } from 'pinia'
import { createPersistedState } from 'pinia-plugin-persistedstate'

/** All state stores. One created with `persist: true` lives on as JSON text under its id. */
export const pinia = createPinia()

pinia.use(createPersistedState({
  storage: {
    getItem: key => uni.getStorageSync(key),
    setItem: (key, value) => uni.setStorageSync(key, value),
  },
}))
