/*
 * Answers the app's version call with `chain.appVersion` as it stands.
 */
import type { Calls } from '../core'

export const versionCalls: Calls = {
  'api/version/version': (_: object, { chain }) => chain.appVersion,
}
