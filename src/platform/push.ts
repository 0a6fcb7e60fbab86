import { isApp, isSimulated } from './build'

/** The name by which the push service knows this phone; empty where there is none. */
export function getPushClientId(): string {
  if (!isApp || isSimulated)
    return ''
  try {
    return plus.push.getClientInfo().clientid ?? ''
  }
  catch (error) {
    console.error(error)
    return ''
  }
}
