import { isApp } from '@/platform/build'

/** Shows the phone's loading sign until the task is over; with `mask` no tap reaches the page meanwhile. */
export async function whileLoading<Result>(task: () => Promise<Result>, title = '', { mask = false } = {}) {
  uni.showLoading({ title, mask })
  try {
    const result = await task()
    hideLoading()
    return result
  }
  catch (error) {
    // In the mini program the request client's toast has taken its place, and would go with it.
    if (isApp)
      hideLoading()
    throw error
  }
}

/** The phone refuses when the sign has gone already. */
function hideLoading() {
  Promise.resolve(uni.hideLoading()).catch(() => {})
}
