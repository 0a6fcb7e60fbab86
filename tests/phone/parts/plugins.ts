import type { CarrierLogin } from '../../../src/platform/carrier-login'
import type { PermissionExplanations, PermissionListener } from '../../../src/platform/permission-explanations'
import type { ScreenCapture } from '../../../src/platform/screen-capture'
import type { Done, Part, Phone } from '../phone'
import { SHORTCUT_ADDRESS } from '../../../src/platform/app-shortcut'
import { CARRIER_FAILURES, SIM_NUMBER } from '../../../src/platform/carrier-login'
import { INVITATION } from '../../../src/platform/install-attribution'
import { permissionScreen } from '../../../src/platform/permission-explanations'
import { showCarrierScreen } from '../../../src/platform/preview/carrier-screen'

/** The plugins that are packed with the app. */
export function plugins(phone: Phone): Part {
  return {
    modules: {
      'AliCloud-NirvanaPns': carrierLogin(phone),
      'qor-permission-tips': permissionExplanations(phone),
      'qor-app-shortcut': appShortcut(phone),
      'xinstall-plugin': installAttribution(phone),
      'qor-screen-capture': screenCapture(phone),
    },
  }
}

function carrierLogin({ answers, events, windows }: Phone): CarrierLogin {
  let close = () => {}
  return {
    setAuthSDKInfo() {},
    getVersion: answer => answer('1.0.0'),
    checkEnvAvailable: (_, answer) => answer({ resultCode: answers.get('carrier') === '不支持' ? '600005' : '600000' }),
    getCurrentCarrierName: answer => answer('CMCC'),
    getLoginToken(_, look, onToken, onEvent, onWidget) {
      close()
      const failure = CARRIER_FAILURES[answers.get('carrier')]
      if (failure)
        return onToken({ resultCode: failure, msg: answers.get('carrier') })

      const tapWidget = (widgetId: unknown) => onWidget({ widgetId: String(widgetId) })
      events.addEventListener('carrier-widget', tapWidget)
      const closeScreen = showCarrierScreen(look, SIM_NUMBER, {
        login: () => onToken({ resultCode: '600000', token: `carrier-${SIM_NUMBER}` }),
        change: () => onEvent({ resultCode: '700001' }),
        close: () => onEvent({ resultCode: '700000' }),
      }, windows.show)
      close = () => {
        closeScreen()
        events.removeEventListener('carrier-widget', tapWidget)
      }
      onToken({ resultCode: '600001' })
    },
    quitLoginPage: () => close(),
  }
}

function permissionExplanations({ events, windows }: Phone): PermissionExplanations {
  let tips: Record<string, string> = {}
  let stop = () => {}

  function ask(permission: string, { onRequest, onConfirm, onComplete }: PermissionListener) {
    onRequest([permission])
    onConfirm([permission])
    const close = windows.show(permissionScreen(tips[permission] ?? ''), {
      answer() {
        close()
        onComplete([permission])
      },
    })
  }

  return {
    setTips: texts => tips = texts,
    addListener(listener) {
      const request = (name: unknown) => ask(String(name ?? 'android.permission.CAMERA'), listener)
      events.addEventListener('permission-request', request)
      stop = () => events.removeEventListener('permission-request', request)
    },
    removeListener: () => stop(),
  }
}

function appShortcut({ answers, events, appEvents }: Phone) {
  let address = answers.get('start') === '快捷方式' ? SHORTCUT_ADDRESS : undefined

  function answer<Result>(work: () => Result) {
    if (answers.get('app-shortcut') === '出错')
      throw new Error('qor-app-shortcut')
    return work()
  }

  return {
    installListener: () => answer(() => events.addEventListener('shortcut', (opened) => {
      address = String(opened ?? SHORTCUT_ADDRESS)
      appEvents.raise('pause')
      appEvents.raise('resume')
    })),
    getLaunchArguments: () => answer(() => address),
    clearLaunchArguments: () => answer(() => address = undefined),
  }
}

function screenCapture({ answers, files, screen }: Phone): ScreenCapture {
  return {
    async captureScreenRegionByJs({ left, top, width, height, quality }, done) {
      if (answers.get('screen-capture') === '失败')
        return done()
      const path = '_doc/screen-capture.jpg'
      files.set(path, await screen.screenshot({ type: 'jpeg', quality, clip: { x: left, y: top, width, height } }))
      done(path)
    },
  }
}

function installAttribution({ answers, events }: Phone) {
  return {
    init() {},
    addInstallEventListener: (listener: Done) => events.addEventListener('install-link', event => listener(event ?? {})),
    addWakeUpDetailEventListener(listener: Done) {
      events.addEventListener('invitation-link', event => listener(event ?? INVITATION))
      if (answers.get('start') === '邀请链接')
        setTimeout(listener, 0, INVITATION)
    },
  }
}
