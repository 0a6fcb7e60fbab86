import { isSimulated } from './build'
import { onSimulated } from './simulator'
import { isStartedBy } from './start-cause'

/** The parameters of the link that led to the app, in two groups. */
export interface LinkParameters {
  co?: Record<string, string | undefined>
  uo?: Record<string, string | undefined>
}

/** Like `WakeUpEvent`, an empty record if the customer has followed no link. */
export interface InstallEvent {
  data?: LinkParameters
  /** The first start after the installation. */
  isFirstFetch?: boolean
}

export interface WakeUpEvent {
  wakeUpData?: { data?: LinkParameters }
}

/** The plugin that knows which link the app was installed or opened from. */
export interface InstallAttribution {
  init: () => void
  addInstallEventListener: (listener: (event: InstallEvent) => void) => void
  addWakeUpDetailEventListener: (listener: (event: WakeUpEvent) => void) => void
}

export const INVITATION: WakeUpEvent = { wakeUpData: { data: { co: { type: 'game', invite_code: 'HELAN1' } } } }

const simulatedPlugin = /* @__PURE__ */ simulatePlugin()

/** Phone app only. For each event, only the listener that was added last is called. */
export const installAttribution: InstallAttribution = {
  init: () => getPlugin().init(),
  addInstallEventListener: latestOnly(listener => getPlugin().addInstallEventListener(listener)),
  addWakeUpDetailEventListener: latestOnly(listener => getPlugin().addWakeUpDetailEventListener(listener)),
}

/** Makes each new listener replace the one before, because the plugin may go on calling both. */
function latestOnly<Event>(register: (listener: (event: Event) => void) => void) {
  let latest = 0
  return (listener: (event: Event) => void) => {
    const own = ++latest
    register(event => own === latest && listener(event))
  }
}

function getPlugin(): InstallAttribution {
  return isSimulated ? simulatedPlugin : uni.requireNativePlugin('xinstall-plugin')
}

function simulatePlugin(): InstallAttribution {
  let startedBy = isStartedBy('邀请链接') ? INVITATION : undefined
  return {
    init() {},
    addInstallEventListener: listener => void onSimulated('install-link', event => listener(event ?? {})),
    addWakeUpDetailEventListener(listener) {
      onSimulated('invitation-link', event => listener(event ?? INVITATION))
      if (startedBy)
        setTimeout(listener, 0, startedBy)
      startedBy = undefined
    },
  }
}
