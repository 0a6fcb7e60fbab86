/** Alone on the stack, these may be left: going back from them leaves the app. */
const LAST_PAGES = ['pages/index/index', 'pages/update-version/index']

/** Going back past the first page leads home instead of out of the app. */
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
