import { isApp } from '@/platform/build'

/** Shows the phone's loading indicator until the task is over. With `mask`, the page ignores taps meanwhile. */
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
 * Ignores the phone's error if the loading indicator has already gone. In the mini program, a toast about a failure may
 * have replaced the indicator, and would be hidden with it: `noConflict` prevents that.
 */
function hideLoading() {
  const hiding = isApp ? uni.hideLoading() : uni.hideLoading({ noConflict: true })
  Promise.resolve(hiding).catch(() => {})
}
