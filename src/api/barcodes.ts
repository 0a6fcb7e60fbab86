import { settings } from '@/constants/settings'
import { readPicture } from '@/platform/picture-data'

/** What a till scans: the mobile number of a member, or the code of a card. */
export const getBarcode = (code: string) => readPicture(`${settings.userCentreUrl}api/membercard/barcode/mobile/${encodeURIComponent(code)}`)
