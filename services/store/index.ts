import type { Calls } from '../core'

export const storeCalls: Calls = {
  'api/index/getconfig': () => ({ is_report_data: 1 }),
}
