/**
 * How long to wait for another app's answer once the customer is back, in ms. The answer comes soon or never: some
 * phones bring none, and a customer who has stayed in the other app for a while gets none either.
 */
export const ANSWER_DELAY = 1600

/** Calls `act` each time the customer comes back to the app, after `delay` ms. Returns a function that stops this. */
export function onAppReturn(act: () => void, delay = ANSWER_DELAY) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const wait = () => {
    clearTimeout(timer)
    timer = setTimeout(act, delay)
  }
  uni.onAppShow(wait)
  return () => {
    clearTimeout(timer)
    uni.offAppShow(wait)
  }
}
