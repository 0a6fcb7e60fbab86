import type { PayProvider } from '@/constants/payment'
import { settings } from '@/constants/settings'
import { isSuccessBody } from '@/utils/request/answer'
import { simulated } from '../simulator'
import { showScreen } from './screen'

const LATE = '稍后到账'
const MISSING = '未安装'
const SILENT = '无回调'
const OFFLINE = '付款后断网'

const simulatedAnswer = /* @__PURE__ */ simulated('payment', '支付', ['成功', LATE, MISSING, SILENT, OFFLINE])

const APPS: Record<PayProvider, { name: string, color: string }> = {
  alipay: { name: '支付宝', color: '#1677ff' },
  wxpay: { name: '微信支付', color: '#07c160' },
}

const failure = (code: number, errMsg: string) => Object.assign(new Error(errMsg), { code, errMsg })

/** The payment apps of the simulated phone: a screen on which the customer pays or cancels. */
export const simulatedPayment = {
  isInstalled: () => simulatedAnswer() !== MISSING,

  async pay(provider: PayProvider, tradeNumber: string) {
    if (simulatedAnswer() === MISSING)
      throw failure(-8, 'requestPayment:fail [payment:62000]')
    const hasPaid = await askToPay(provider)
    if (hasPaid)
      await tellChain(tradeNumber)
    returnToApp()
    if (simulatedAnswer() === SILENT)
      await new Promise(() => {})
    if (!hasPaid)
      throw failure(-2, 'requestPayment:fail [payment:62001]')
    if (simulatedAnswer() === OFFLINE)
      throw failure(-100, 'requestPayment:fail [payment:62008]')
  },
}

async function askToPay(provider: PayProvider) {
  const { name, color } = APPS[provider]
  let close = () => {}
  const hasPaid = await new Promise<boolean>((answer) => {
    close = showScreen(`
      <div style="position:absolute;inset:0;background:#f5f5f5"></div>
      <div data-tap="leave" style="position:absolute;top:calc(16 * var(--dp));left:calc(16 * var(--dp))">取消付款</div>
      <b style="position:absolute;top:30%;left:0;right:0;text-align:center;font-size:calc(20 * var(--dp))">${name}</b>
      <div data-tap="pay" style="position:absolute;bottom:calc(60 * var(--dp));left:calc(24 * var(--dp));right:calc(24 * var(--dp));line-height:calc(48 * var(--dp));color:#fff;text-align:center;background:${color};border-radius:calc(8 * var(--dp))">确认付款</div>`, {
      pay: () => answer(true),
      leave: () => answer(false),
    })
  })
  close()
  return hasPaid
}

/**
 * Tells the services that the customer has paid. In reality the payment provider does this, not the app. The services
 * refuse the money if the order no longer needs it.
 */
async function tellChain(tradeNumber: string) {
  const { data } = await uni.request({
    url: `${settings.storeUrl}api/bank/notify`,
    method: 'POST',
    data: { out_trade_no: tradeNumber, is_late: simulatedAnswer() === LATE },
  })
  if (!isSuccessBody(data))
    throw failure(-100, 'requestPayment:fail [payment:62005]')
}

/** Raises the event by which the app learns that the customer is back. In a browser, they have never left the app. */
function returnToApp() {
  document.dispatchEvent(new Event('visibilitychange'))
}
