import { isApp, isSimulated } from './build'

interface NamedPlace {
  /** gcj02 degrees. */
  latitude: number
  longitude: number
  name: string
  address: string
}

/** The phone asks the customer before it calls. */
export async function callPhone(phoneNumber: string) {
  if (isSimulated)
    return simulate(`拨打电话：${phoneNumber}`)
  await uni.makePhoneCall({ phoneNumber })
}

/** Shows the place on the phone's own map, which can also show the way there. */
export async function openSystemMap(place: NamedPlace) {
  if (isSimulated)
    return simulate(`系统地图：${place.name}`)
  await uni.openLocation(place)
}

/** Opens an address in whichever app the phone has for it. */
export function openLink(link: string) {
  if (isSimulated)
    return simulate(`打开链接：${link}`)
  plus.runtime.openURL(link, error => console.error(error))
}

/**
 * Opens a PDF from the services, which the customer can read or save. The phone app opens it in the phone's browser. A
 * mini program can't do that, so it downloads the file and shows it itself.
 */
export async function openPdf(url: string) {
  if (isSimulated)
    return void window.open(url)
  if (isApp)
    return openLink(url)
  const { statusCode, tempFilePath } = await uni.downloadFile({ url })
  if (statusCode !== 200)
    throw new Error(`No file: ${statusCode} ${url}`)
  await uni.openDocument({ filePath: tempFilePath, fileType: 'pdf', showMenu: true })
}

/** A browser has no such apps: a toast names what a phone would open. */
function simulate(title: string) {
  uni.showToast({ title, icon: 'none' })
}
