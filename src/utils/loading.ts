import { isApp } from '@/platform/build'

/** Shows the phone's loading sign until the task is over; with `mask` no tap reaches the page meanwhile. */
export async function whileLoading<Result>(task: () => Promise<Result>, title = '', { mask = false } = {}) {
  uni.showLoading({ title, mask })
  try {
    return await task()
  }
  finally {
    hideLoading()
  }
}

/**
 * The phone refuses when the sign has gone already. In the mini program the words about a failure may have
 * taken its place, and would go with it.
 */
function hideLoading() {
  const hiding = isApp ? uni.hideLoading() : uni.hideLoading({ noConflict: true })
  Promise.resolve(hiding).catch(() => {})
}
