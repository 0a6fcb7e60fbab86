const CALLS = ['navigateTo', 'redirectTo', 'reLaunch', 'switchTab', 'navigateBack']

/** Stands before and behind every call that changes the page on top. */
export function interceptNavigation(interceptor: UniApp.InterceptorOptions) {
  CALLS.forEach(call => uni.addInterceptor(call, interceptor))
}
