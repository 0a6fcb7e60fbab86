import type { Trade } from '../data/payments'
import { toYuan } from '../data/money'

const STYLE = `
  body { margin: 0; padding: 48px 24px; font: 16px/1.5 sans-serif; color: #1b1b1b; text-align: center; background: #f9f9f9 }
  b { display: block; margin: 16px 0 48px; font-size: 36px }
  button { display: block; width: 100%; margin-top: 16px; border: 0; border-radius: 24px; font-size: 16px; line-height: 48px; color: #005a46; background: #eaf5f2 }
  #pay { color: #fff; background: #005a46 }`

/** Writes a value as JSON for a script in the page. "<" is escaped: "</script>" in a text would end the script. */
const toScript = (value: unknown) => JSON.stringify(value).replaceAll('<', '\\u003c')

/** A page outside the app on which the customer pays, or leaves. After a payment, it sends `message` to the app. */
export function payPage(title: string, { out_trade_no, order }: Trade, message: object) {
  return `<!doctype html>
<html lang="zh-CN">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>${title}</title>
<style>${STYLE}</style>
<div>${title}</div>
<b>¥${toYuan(order.amount)}</b>
<button id="pay">确认支付</button>
<button id="leave">离开</button>
<script>
  const tell = message => parent.postMessage({ toApp: message }, '*')
  document.querySelector('#pay').onclick = async ({ target }) => {
    target.disabled = true
    const answer = await fetch('notify', { method: 'POST', body: ${toScript(JSON.stringify({ out_trade_no }))} }).then(one => one.json()).catch(() => ({}))
    if (answer.errno === '0') {
      target.textContent = '已支付'
      return tell(${toScript(message)})
    }
    target.disabled = false
    target.textContent = answer.errmsg || '网络异常，请重试'
  }
  document.querySelector('#leave').onclick = () => history.back()
</script>
</html>`
}
