import { afterEach, beforeEach, vi } from 'vitest'
import { createHost } from './host'
import { forgetHooks } from './uni-app'

// Modules read the host while they load: there is always one, and each test starts with a fresh app.
createHost()

beforeEach(() => {
  vi.resetModules()
  createHost()
})

afterEach(async () => {
  vi.useRealTimers()
  // A toast that still waits would come up in the next test.
  const { toastQueue } = await import('../../src/constants/common')
  toastQueue.clearQueue()
  vi.restoreAllMocks()
  forgetHooks()
})
