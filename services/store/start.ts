import type { Calls } from '../core'

/** The calls that the app makes at its start, and those that belong to no feature. */
export const startCalls: Calls = {
  'api/index/getconfig': (_: object, { chain }) => ({ is_report_data: chain.isTrackingOn ? 1 : 0 }),
  'api/index/getmyaddress': (_: object, { member }) => Boolean(member?.addresses.length),
  'api/upload/gettoken': (_: object, { chain }) => ({ token: chain.uploads.issueToken() }),
  // The real service uses the place to prepare its own lists. There are none to prepare here.
  'api/index/setaddressredis': () => {},
}
