import { isSimulated } from './build'
import { openSettingsIfCameraRefused } from './media'
import { simulated } from './simulator'

export interface Barcode {
  text: string
  /** As the phone names it, "UPC_E" for one. */
  format: string
}

/** What lies before the camera: its text, and the format if it isn't the usual one. */
const simulatedCode = /* @__PURE__ */ simulated('barcode', '扫到的条码', ['6601000000001016', 'HL-2026', '01234565 UPC_E', '取消'])

/** Reads one barcode through the camera; nothing when the customer gives up. */
export async function scanBarcode(): Promise<Barcode | undefined> {
  if (isSimulated) {
    const [text, format = 'CODE_128'] = simulatedCode().split(' ')
    return text === '取消' ? undefined : { text, format }
  }
  try {
    return await new Promise<Barcode>((resolve, fail) => uni.scanCode({
      scanType: ['barCode'],
      autoDecodeCharSet: true,
      autoZoom: true,
      success: ({ result, scanType }) => resolve({ text: result, format: scanType }),
      fail,
    }))
  }
  catch (error) {
    console.warn(error)
    openSettingsIfCameraRefused()
  }
}
