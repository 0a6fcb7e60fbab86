import { ref, watch } from 'vue'

/** The longest that a wheel turns on after it was pushed. */
const LONGEST_SPIN = 1200

/** Fingers tremble by some pixels. */
const SHORTEST_PUSH = 5

/** Tells when a finger is on a wheel, and whether it pushed the wheel on. */
export function watchFinger(hold: () => void, release: (isPushed: boolean) => void) {
  let startY = 0
  return {
    touch({ touches: [finger] }: TouchEvent) {
      startY = finger.pageY
      hold()
    },
    letGo: ({ changedTouches: [finger] }: TouchEvent) => release(Math.abs(finger.pageY - startY) > SHORTEST_PUSH),
  }
}

/** A turning wheel tells where it stands only when it has stopped: what depends on it waits for that. */
export function useStandstill() {
  const isTurning = ref(false)
  /** Something was tapped that waits for the wheel. */
  const isAwaited = ref(false)
  let timer: ReturnType<typeof setTimeout> | undefined

  function setTurning(value: boolean) {
    clearTimeout(timer)
    isTurning.value = value
  }

  const hold = () => setTurning(true)
  const stop = () => setTurning(false)

  /** A wheel that was only touched stands still. */
  function release(isPushed: boolean) {
    if (isPushed)
      timer = setTimeout(stop, LONGEST_SPIN)
    else
      stop()
  }

  async function standstill() {
    if (!isTurning.value)
      return
    isAwaited.value = true
    await new Promise(resolve => watch(isTurning, resolve, { once: true, flush: 'sync' }))
    isAwaited.value = false
  }

  return { isTurning, isAwaited, standstill, hold, release, stop }
}
