import { PayChannel } from '@/constants/payment'

interface PayFailure {
  text: string
  /** The phone knows that no money has moved. */
  isSure: boolean
}

const MISSING_APPS: Record<string, string> = {
  [PayChannel.ALIPAY]: '请先安装支付宝客户端',
  [PayChannel.WECHAT]: '请先安装微信客户端',
}

const TEXTS: Record<string, string> = {
  62003: '数据格式错误',
  62004: '支付账号状态错误',
  62005: '订单信息错误',
  62006: '支付操作内部错误',
  62007: '支付服务器错误',
  62008: '请检查网络',
  62009: '未知错误',
}

/** What the payment app's failure means for the customer. */
export function readPayFailure(failure: unknown, channel: string): PayFailure {
  const { errMsg = '', code, errCode = code } = (failure ?? {}) as { errMsg?: string, code?: number, errCode?: number }
  const says = (text: string) => errMsg.includes(text)
  if (says('62000') || errCode === -8)
    return { text: MISSING_APPS[channel] ?? '支付失败', isSure: true }
  // WeChat names no code in its mini programs.
  if (says('62001') || errCode === -2 || says('cancel'))
    return { text: '取消支付', isSure: true }
  if (says('62002'))
    return { text: '此设备不支持支付', isSure: true }
  const known = Object.keys(TEXTS).find(says)
  return { text: known ? TEXTS[known] : '支付失败', isSure: false }
}
