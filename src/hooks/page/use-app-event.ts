import { onUnmounted } from 'vue'

/** Hears one of the app's own events as long as the calling component lives. */
export function useAppEvent<Payload>(name: string, listener: (payload: Payload) => void) {
  uni.$on(name, listener)
  onUnmounted(() => uni.$off(name, listener))
}
