/** Pages from which the customer can go back out of the app, if no other page is open. */
const LAST_PAGES = ['pages/index/index', 'pages/update-version/index']

/** Opens the home page where going back would leave the app, unless only one of the `LAST_PAGES` is open. */
export function installBackGuard() {
  uni.addInterceptor('navigateBack', {
    invoke({ delta = 1 }: UniApp.NavigateBackOptions) {
      const pages = getCurrentPages()
      if (pages.length > delta)
        return
      if (pages.length === 1 && LAST_PAGES.includes(pages[0].route ?? ''))
        return
      uni.switchTab({ url: '/pages/index/index' })
      return false
    },
  })
}
