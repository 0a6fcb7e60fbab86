import type { ONE_CLICK_UI_CONFIG } from '@/constants/one-click-login'
import { showScreen } from './screen'

export type CarrierLook = typeof ONE_CLICK_UI_CONFIG

interface Taps {
  login: () => void
  /** The customer wants to log in with another number. */
  change: () => void
  close: () => void
}

const dp = (length: string) => `calc(${length} * var(--dp))`

/** Shows the carrier's login page with the look that the app asks for. Returns a function that closes it. */
export function showCarrierScreen({ uiConfig: ui }: CarrierLook, mobile: string, taps: Taps, show = showScreen): () => void {
  let isAgreed = false
  let close = draw()
  function draw(isAsking = false) {
    return show(carrierMarkup(ui, mobile, isAgreed) + (isAsking ? alertMarkup(ui) : ''), {
      ...taps,
      login: () => isAgreed ? taps.login() : redraw(true),
      toggle() {
        isAgreed = !isAgreed
        redraw()
      },
      agree() {
        isAgreed = true
        redraw()
        taps.login()
      },
    })
  }
  function redraw(isAsking?: boolean) {
    close()
    close = draw(isAsking)
  }
  return () => close()
}

type Ui = CarrierLook['uiConfig']

function line({ textColor, textSize, top }: { textColor: string, textSize: string, top: string }) {
  return `position:absolute;top:${dp(top)};left:0;right:0;color:${textColor};font-size:${dp(textSize)};text-align:center`
}

function carrierMarkup(ui: Ui, mobile: string, isAgreed: boolean) {
  const { setBackgroundUi: ground, setNavUi: nav, setLoginBtnUi: button, setCheckBoxUi: box, setPrivacyUi: privacy } = ui
  return `
    <div style="position:absolute;inset:0;background:#fff url('${ground.imageUrl}') top / 100% no-repeat"></div>
    <img data-tap="close" src="/${nav.returnImgPath}" alt="关闭" style="position:absolute;top:${dp('16')};left:${dp('12')};width:${dp(nav.returnImgWidth)}">
    <div style="${line(ui.setNumberUi)}">${mobile.slice(0, 3)}****${mobile.slice(-4)}</div>
    <div style="${line(ui.setSloganUi)}">${ui.setSloganUi.text}</div>
    <img data-tap="login" src="/${button.imgPath}" alt="一键登录" style="position:absolute;top:${dp(button.top)};left:50%;width:${dp(button.width)};height:${dp(button.height)};transform:translateX(-50%)">
    <div data-tap="change" style="${line(ui.setSwitchUi)}">${ui.setSwitchUi.text}</div>
    <div data-tap="toggle" style="position:absolute;bottom:${dp(privacy.bottom)};left:${dp(privacy.marginLR)};right:${dp(privacy.marginLR)};display:flex;gap:${dp('6')};color:${privacy.baseColor};font-size:${dp(privacy.textSize)}">
      <img src="/${isAgreed ? box.checkedImgPath : box.unCheckedImgPath}" alt="" style="width:${dp(box.width)};height:${dp(box.width)}">
      <div>我已阅读并同意${terms(ui, privacy.protocolColor)}</div>
    </div>`
}

function alertMarkup(ui: Ui) {
  const { setPrivacyAlertUi: alert, setPrivacyAlertTitleUi: title, setPrivacyAlertContentUi: content, setPrivacyAlertConfirmUi: confirm } = ui
  return `
    <div style="position:absolute;inset:0;background:#0008"></div>
    <div style="position:absolute;top:50%;left:50%;display:flex;flex-direction:column;align-items:center;justify-content:space-between;width:${dp(alert.width)};min-height:${dp(alert.height)};padding:${dp('20')};background:${alert.backgroundColor};border-radius:${dp(alert.radius[0])};transform:translate(-50%,-50%);box-sizing:border-box">
      <b style="color:${title.textColor};font-size:${dp(title.textSize)}">${title.text}</b>
      <div style="margin:${dp('8')} 0 ${dp('16')};color:${content.baseColor};font-size:${dp(content.textSize)}">请阅读并同意${terms(ui, content.protocolColor)}</div>
      <div data-tap="agree" style="width:${dp(confirm.width)};color:${confirm.textColor};font-size:${dp(confirm.textSize)};line-height:${dp(confirm.height)};text-align:center;background:${confirm.color};border-radius:${dp('20')}">${confirm.text}</div>
    </div>`
}

function terms({ setAppPrivacyOne: agreement, setAppPrivacyTwo: policy, setPrivacyUi: privacy }: Ui, color: string) {
  const own = `${privacy.vendorPrivacyPrefix}中国移动认证服务条款${privacy.vendorPrivacySuffix}`
  return `<span style="color:${color}">${own}</span>、<span style="color:${color}">${agreement.title}</span>及<span style="color:${color}">${policy.title}</span>`
}
