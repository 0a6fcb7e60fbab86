import { settings } from '@/constants/settings'
import { readPicture } from '@/platform/picture-data'

/** Returns the picture of a barcode for the till. `code` is a member's mobile number, or the number of a card. */
export const getBarcode = (code: string) => readPicture(`${settings.userCentreUrl}api/membercard/barcode/mobile/${encodeURIComponent(code)}`)
