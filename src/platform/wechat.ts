import { onAppReturn } from './app-return'
import { isApp, isSimulated } from './build'
import { hostWords } from './host-error'
import { simulated } from './simulator'

export type WechatShare = Omit<UniNamespace.ShareOptions, 'provider' | 'success' | 'fail' | 'complete'>

export interface CustomerServiceChat {
  corpId: string
  url: string
}

/** An account that the chain's services do not know yet. */
const NEW_ACCOUNT = '新账号'
const MISSING = '未安装'
const REFUSED = '拒绝'
const OFFLINE = '没有网络'

const simulatedWechat = /* @__PURE__ */ simulated('wechat', '微信', ['已安装', NEW_ACCOUNT, MISSING, REFUSED, OFFLINE])

/** The codes that WeChat gives the phone app with these failures. */
export const WECHAT_FAILURE_CODES: Record<string, number> = { [MISSING]: -8, [REFUSED]: -2, [OFFLINE]: -3 }

/** Whether the WeChat app is on the phone; a mini program runs in it. */
export function isWechatInstalled(): boolean {
  if (isSimulated)
    return simulatedWechat() !== MISSING
  return !isApp || plus.runtime.isApplicationExist({ pname: 'com.tencent.mm', action: 'weixin://' })
}

/** Phone app only: hands a card or a picture to WeChat; settles when the user is back, with nothing if WeChat has not told how it went. */
export async function shareInWechat(share: WechatShare): Promise<true | undefined> {
  if (isSimulated) {
    simulateWechat(`微信分享：${share.title ?? '图片'}`, share.imageUrl)
    return true
  }
  let stop = () => {}
  try {
    return await new Promise((resolve, fail) => {
      stop = onAppReturn(() => resolve(undefined))
      uni.share({ ...share, provider: 'weixin', success: () => resolve(true), fail })
    })
  }
  finally {
    stop()
  }
}

/** Mini program only: offers to send a picture of the phone to friends, to keep it or to show it in Moments. */
export async function openPictureMenu(path: string): Promise<void> {
  try {
    await uni.showShareImageMenu({ path })
  }
  catch (error) {
    if (!hostWords(error).includes('cancel'))
      throw error
  }
}

/** Phone app only: asks WeChat's user for a code that stands for the account. */
export async function authorizeByWechat(): Promise<string> {
  if (isSimulated) {
    simulateFailure('微信授权')
    return simulatedWechat() === NEW_ACCOUNT ? 'wechat-guest' : 'wechat-member'
  }
  const { code } = await new Promise<UniNamespace.LoginRes>((success, fail) =>
    uni.login({ provider: 'weixin', onlyAuthorize: true, success, fail }))
  return code
}

export async function openWechatCustomerService({ corpId, url }: CustomerServiceChat): Promise<void> {
  if (isSimulated)
    return simulateWechat('微信客服')
  await new Promise((success, fail) => isApp
    ? uni.share({ provider: 'weixin', openCustomerServiceChat: true, corpid: corpId, customerUrl: url, success, fail })
    : uni.openCustomerServiceChat({ corpId, extInfo: { url }, success, fail }))
}

/** The code of a failure of the above, as text; empty when it has none. */
export function getWechatErrorCode(error: unknown): string {
  return typeof error === 'object' && error !== null && 'code' in error ? String(error.code) : ''
}

function simulateFailure(action: string) {
  const code = WECHAT_FAILURE_CODES[simulatedWechat()]
  if (code)
    throw Object.assign(new Error(`${action}:fail`), { code })
}

/** A browser has no WeChat to go to: it names what a phone would open, and shows the picture that goes along. */
function simulateWechat(action: string, image?: string) {
  simulateFailure(action)
  uni.showToast({ title: action, icon: 'none', image })
}
