/**
 * Shows every toast for its full time, as a phone does. In a browser, the page host restarts its timer only if the
 * duration has changed. Without a change, the second of two toasts in a row would disappear too early.
 */
export function giveToastsTheirTime() {
  let last = 0
  uni.addInterceptor('showToast', {
    invoke(toast: UniApp.ShowToastOptions) {
      const { duration = 1500 } = toast
      last = toast.duration = duration === last ? duration + 1 : duration
    },
  })
}
