import { simulated } from './simulator'

const CAUSES = ['桌面图标', '推送消息', '快捷方式', '邀请链接'] as const

const simulatedCause = /* @__PURE__ */ simulated('start', '打开应用的方式', CAUSES)

/** Whether the customer has started the app on the simulated phone in this way. */
export const isStartedBy = (cause: typeof CAUSES[number]) => simulatedCause() === cause
