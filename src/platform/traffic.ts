import { isApp, isSimulated } from './build'
import { simulated } from './simulator'

const PROXY = '经过代理'

const simulatedTraffic = /* @__PURE__ */ simulated('traffic', '网络流量', ['直连', PROXY])

/** Whether somebody between the phone and the services may be reading along. */
export function isTrafficIntercepted(): boolean {
  if (isSimulated)
    return simulatedTraffic() === PROXY
  return isApp && plus.networkinfo.isSetProxy()
}
