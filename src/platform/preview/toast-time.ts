/**
 * On a phone every toast has its own time. In a browser the page host lets the clock of the toast before run on,
 * unless the duration differs: the second of two in a row would be gone at once.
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
