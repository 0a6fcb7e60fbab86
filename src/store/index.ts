import { createPinia } from 'pinia'
import { createPersistedState } from 'pinia-plugin-persistedstate'

/** Holds all state stores. A store created with `persist: true` is saved on the phone, as JSON under its id. */
export const pinia = createPinia()

pinia.use(createPersistedState({
  storage: {
    getItem: key => uni.getStorageSync(key),
    setItem: (key, value) => uni.setStorageSync(key, value),
  },
}))
