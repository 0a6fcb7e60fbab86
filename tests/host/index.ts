export { letCallsEnd, passTime } from './clock'
export { createHost, type Host } from './host'
export { installStores, mountHook, mountPlainHook } from './mount'
export { fire, forgetHooks } from './uni-app'
