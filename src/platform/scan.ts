import { isSimulated } from './build'
import { openSettingsIfCameraRefused } from './media'
import { simulated } from './simulator'

export interface Barcode {
  text: string
  /** The phone's name for the format, such as "UPC_E". */
  format: string
}

/** The barcode in front of the simulated camera: its text, then its format unless that is CODE_128. */
const simulatedCode = /* @__PURE__ */ simulated('barcode', '扫到的条码', ['6601000000001016', 'HL-2026', '01234565 UPC_E', '取消'])

/** Reads one barcode with the camera. Returns nothing if the customer cancels or the scan fails. */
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
