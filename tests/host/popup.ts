import type { PopupHandle } from '../../src/components/base/qor-popup/use-popup'
import { vi } from 'vitest'

/** What a template would bind for a popup; it only records the calls. */
export function createPopupDouble() {
  return { open: vi.fn(), close: vi.fn(), silentClose: vi.fn() } satisfies PopupHandle
}
