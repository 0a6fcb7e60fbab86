import type { CarrierLook } from './preview/carrier-screen'
import { isApp, isSimulated } from './build'
import { showCarrierScreen } from './preview/carrier-screen'
import { onSimulated, simulated } from './simulator'

export interface CarrierAnswer {
  resultCode: string
  msg?: string
  /** A credential: whoever has it can log in with the number. */
  token?: string
}

/** The carriers' plugin, which logs in with the number of the phone's own SIM card. */
export interface CarrierLogin {
  setAuthSDKInfo: (key: string) => void
  getVersion: (answer: (version: unknown) => void) => void
  checkEnvAvailable: (kind: number, answer: (result: CarrierAnswer) => void) => void
  getCurrentCarrierName: (answer: (name: unknown) => void) => void
  /** Shows the carrier's login page and tells what happens on it. */
  getLoginToken: (
    timeout: number,
    look: CarrierLook,
    onToken: (answer: CarrierAnswer) => void,
    onEvent: (event: { resultCode: string }) => void,
    onWidget: (event: { widgetId: string }) => void,
  ) => void
  quitLoginPage: () => void
}

export const SIM_NUMBER = '13800000001'
const UNSUPPORTED = '不支持'

/** Failures that can be simulated, each with its `resultCode`. They come in place of the carrier's login page. */
export const CARRIER_FAILURES: Record<string, string> = {
  没有SIM卡: '600007',
  移动网络未开启: '600008',
  超时: '600015',
  页面打不开: '600002',
  取号失败: '600011',
}

const simulatedCarrier = /* @__PURE__ */ simulateAnswers()

function simulateAnswers() {
  return simulated('carrier', '本机号码一键登录', ['可用', UNSUPPORTED, ...Object.keys(CARRIER_FAILURES)])
}

/** Returns nothing in the mini program, which gets the customer's number from WeChat. */
export function getCarrierLogin(): CarrierLogin | undefined {
  if (isSimulated)
    return createSimulatedCarrier()
  return isApp ? uni.requireNativePlugin('AliCloud-NirvanaPns') : undefined
}

function createSimulatedCarrier(): CarrierLogin {
  let close = () => {}
  return {
    setAuthSDKInfo() {},
    getVersion: answer => answer('simulated'),
    checkEnvAvailable: (_, answer) => answer({ resultCode: simulatedCarrier() === UNSUPPORTED ? '600005' : '600000' }),
    getCurrentCarrierName: answer => answer('CMCC'),
    getLoginToken(_, look, onToken, onEvent, onWidget) {
      close()
      const failure = CARRIER_FAILURES[simulatedCarrier()]
      if (failure)
        return onToken({ resultCode: failure, msg: simulatedCarrier() })
      const closeScreen = showCarrierScreen(look, SIM_NUMBER, {
        login: () => onToken({ resultCode: '600000', token: `carrier-${SIM_NUMBER}` }),
        change: () => onEvent({ resultCode: '700001' }),
        close: () => onEvent({ resultCode: '700000' }),
      })
      const stopWidgets = onSimulated('carrier-widget', widgetId => onWidget({ widgetId: String(widgetId) }))
      close = () => {
        closeScreen()
        stopWidgets()
      }
      onToken({ resultCode: '600001' })
    },
    quitLoginPage: () => close(),
  }
}
