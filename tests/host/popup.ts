import type { PopupHandle } from '../../src/components/base/qor-popup/use-popup'
import { vi } from 'vitest'

/** A fake popup for a hook that gets one from its template. It only records the calls. */
export function createPopupDouble() {
  return { open: vi.fn(), close: vi.fn(), silentClose: vi.fn() } satisfies PopupHandle
}
