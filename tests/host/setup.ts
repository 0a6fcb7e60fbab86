import { afterEach, beforeEach, vi } from 'vitest'
import { createHost } from './host'
import { forgetHooks } from './uni-app'

// Modules read the host while they load: there is always one, and each test starts with a fresh app.
createHost()

beforeEach(() => {
  vi.resetModules()
  createHost()
})

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  forgetHooks()
})
