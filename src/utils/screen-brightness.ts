import { readBrightness, setBrightness } from '@/platform/brightness'

/** What the customer had chosen, while the screen is brighter than that. */
let chosen: number | undefined
let isWanted = false
let isReading = false

const setFullBrightness = () => setBrightness(1).catch(error => console.error('[screen-brightness] 设置屏幕亮度失败', error))

/** Lights the screen up, but only when it can be put back. */
export async function brightenScreen() {
  isWanted = true
  if (chosen !== undefined)
    return setFullBrightness()
  // The reading under way lights it up.
  if (isReading)
    return
  isReading = true
  try {
    const value = await readBrightness()
    // The page may be gone by now, and nobody would put it back.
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
