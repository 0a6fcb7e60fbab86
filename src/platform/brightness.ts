import { isSimulated } from './build'
import { simulated, simulator } from './simulator'

const UNREADABLE = '读不到'

const simulatedBrightness = /* @__PURE__ */ simulated('brightness', '屏幕亮度', ['0.4', '1', UNREADABLE])

/** From 0, dark, to 1. */
export async function readBrightness(): Promise<number> {
  if (!isSimulated)
    return (await uni.getScreenBrightness()).value
  if (simulatedBrightness() === UNREADABLE)
    throw new Error('getScreenBrightness:fail')
  return Number(simulatedBrightness())
}

export async function setBrightness(value: number): Promise<void> {
  if (isSimulated)
    simulator.set('brightness', String(value))
  else
    await uni.setScreenBrightness({ value })
}
