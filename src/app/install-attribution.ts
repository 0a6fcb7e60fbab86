import type { LinkParameters } from '@/platform/install-attribution'
import { installAttribution } from '@/platform/install-attribution'
import { openPage } from '@/utils/navigation'
import { pageUrl } from '@/utils/page-options'

const GAME_PAGE = '/pages/subpackages/game/webview/webview'
const GAME_QUERY = ['help_uid', 'gift', 'boost_invite_id', 'timestamp', 'invite_code', 'task_type']

/** On iOS the plugin asks its service at once, which fails until the user has let the app into the network. */
const NETWORK_SETTLES = 1000

export function startInstallAttribution() {
  installAttribution.init()
  if (uni.getDeviceInfo().platform !== 'ios')
    return registerXinstallListeners()
  uni.onNetworkStatusChange(({ isConnected }) => {
    console.log(isConnected ? '网络已连接' : '网络未连接')
    if (isConnected)
      setTimeout(registerXinstallListeners, NETWORK_SETTLES)
  })
}

/** Opens the game for whoever followed an invitation to it. */
export function registerXinstallListeners() {
  installAttribution.addInstallEventListener((event) => {
    if (JSON.stringify(event) === '{}')
      return
    const type = read(event.data, 'type')
    console.log('第一次安装启动app时候触发:', type)
    if (event.isFirstFetch && type === 'game')
      openGame(event.data)
  })
  installAttribution.addWakeUpDetailEventListener((event) => {
    const link = event.wakeUpData?.data
    if (read(link, 'type') === 'game')
      openGame(link)
  })
}

function read(link: LinkParameters | undefined, name: string) {
  return link?.co?.[name] || link?.uo?.[name]
}

/** The game takes "undefined" for a value that is not there. */
function openGame(link: LinkParameters | undefined) {
  const query = Object.fromEntries(GAME_QUERY.map(name => [name, String(read(link, name))]))
  openPage(pageUrl(GAME_PAGE, query))
}
