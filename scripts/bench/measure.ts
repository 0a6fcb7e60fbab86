import type { WeChat } from '../../tests/wechat/wechat'

/** What was measured, and the most that it may be. */
export interface Measure {
  name: string
  value: number
  limit: number
  unit?: string
  /** What to look at when it is more. */
  hint?: string
}

/** WeChat's own limits for every screen: kilobytes of one update, and nodes. */
const LARGEST_UPDATE = 50
const NODES = 1000

/** Pictures and scrolling areas have an element of the pretended phone in them, which does not count. */
export const countNodes = (phone: WeChat) => phone.page().locator('page :not(img, div)').count()

export const limitNodes = (screen: string, nodes: number): Measure => ({ name: `${screen}: nodes`, value: nodes, limit: NODES })

export function limitUpdates(screen: string, updates: { bytes: number }[]): Measure {
  const largest = Math.max(0, ...updates.map(({ bytes }) => bytes))
  return { name: `${screen}: largest update`, value: largest / 1024, limit: LARGEST_UPDATE, unit: ' KB' }
}
