import type { Calls } from '../core'

/** What the app asks at its start, and what belongs to no feature. */
export const startCalls: Calls = {
  'api/index/getconfig': (_: object, { chain }) => ({ is_report_data: chain.isTrackingOn ? 1 : 0 }),
  'api/index/getmyaddress': (_: object, { member }) => Boolean(member?.addresses.length),
  'api/upload/gettoken': (_: object, { chain }) => ({ token: chain.uploads.issueToken() }),
  // The place only prepares the service's own lists.
  'api/index/setaddressredis': () => {},
}
