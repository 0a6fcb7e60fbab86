import { readBrightness, setBrightness } from '@/platform/brightness'

/** The brightness that the customer had chosen. Set only while the app has made the screen brighter. */
let chosen: number | undefined
let isWanted = false
let isReading = false

const setFullBrightness = () => setBrightness(1).catch(error => console.error('[screen-brightness] 设置屏幕亮度失败', error))

/** Sets the screen to full brightness, but only if the customer's own brightness can be restored later. */
export async function brightenScreen() {
  isWanted = true
  if (chosen !== undefined)
    return setFullBrightness()
  // An earlier call is still reading the brightness, and will then change it.
  if (isReading)
    return
  isReading = true
  try {
    const value = await readBrightness()
    // The page may have closed meanwhile, and nothing would restore the brightness.
    if (!isWanted)
      return
    chosen = value
    await setFullBrightness()
  }
  catch (error) {
    console.error('[screen-brightness] 获取屏幕亮度失败，跳过置亮以保证可恢复', error)
  }
  finally {
    isReading = false
  }
}

export async function restoreBrightness() {
  isWanted = false
  if (chosen === undefined)
    return
  const value = chosen
  chosen = undefined
  await setBrightness(value).catch(error => console.error('[screen-brightness] 恢复屏幕亮度失败', error))
}
