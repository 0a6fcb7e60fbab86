import type { WeChat } from '../../tests/wechat/wechat'

/** A measured value, and the highest that is allowed. */
export interface Measure {
  name: string
  value: number
  limit: number
  unit?: string
  /** Printed if the value is above its limit, to show where to look. */
  hint?: string
}

/** WeChat's own limits for every screen: the size of one update in KB, and the number of nodes. */
const LARGEST_UPDATE = 50
const NODES = 1000

/** Counts a page's nodes, without those that the pretended phone itself puts into pictures and scroll areas. */
export const countNodes = (phone: WeChat) => phone.page().locator('page :not(img, div)').count()

export const limitNodes = (screen: string, nodes: number): Measure => ({ name: `${screen}: nodes`, value: nodes, limit: NODES })

export function limitUpdates(screen: string, updates: { bytes: number }[]): Measure {
  const largest = Math.max(0, ...updates.map(({ bytes }) => bytes))
  return { name: `${screen}: largest update`, value: largest / 1024, limit: LARGEST_UPDATE, unit: ' KB' }
}
