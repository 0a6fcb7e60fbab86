const CALLS = ['navigateTo', 'redirectTo', 'reLaunch', 'switchTab', 'navigateBack']

/** Runs the interceptor before and after every call that opens or closes a page. */
export function interceptNavigation(interceptor: UniApp.InterceptorOptions) {
  CALLS.forEach(call => uni.addInterceptor(call, interceptor))
}
