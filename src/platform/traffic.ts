import { isApp, isSimulated } from './build'
import { simulated } from './simulator'

const PROXY = '经过代理'

const simulatedTraffic = /* @__PURE__ */ simulated('traffic', '网络流量', ['直连', PROXY])

/** Whether the phone app's requests go through a proxy, where somebody could read them. */
export function isTrafficIntercepted(): boolean {
  if (isSimulated)
    return simulatedTraffic() === PROXY
  return isApp && plus.networkinfo.isSetProxy()
}
