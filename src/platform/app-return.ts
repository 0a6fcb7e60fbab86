/** Another app's answer comes as the customer does, if it comes: some phones bring none, and who stays there a while gets none. */
export const ANSWER_DELAY = 1600

/** Acts a while after each return of the customer from another app, until the function that it gives is called. */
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
