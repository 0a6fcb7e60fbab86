import { appConfig } from './app'
import { IS_IOS } from './common'
import { settings } from './settings'
import { themeColors } from './theme'

const { brand, neutral } = themeColors

/** The look of the carrier's login page. Its plugin defines the keys; lengths are in design pixels. */
export const ONE_CLICK_UI_CONFIG = {
  uiConfig: {
    setPrivacyAlertIsNeedShow: true,
    setLogoHidden: 'true',
    setBackgroundUi: { backgroundColor: '#00000080', imageUrl: `${appConfig.imageUrl}/imgs/login/bg_login_v2.jpg` },
    setNavUi: {
      bgColor: `${brand.brand10}00`,
      text: ' ',
      returnImgPath: 'static/app/qorapp/imgs/page_close.png',
      returnImgWidth: '32',
      returnImgHeight: '32',
    },
    setLogoUi: { imgPath: 'static/app/qorapp/imgs/login/logo.png' },
    setSloganUi: { text: '未注册手机验证后即完成注册', textColor: neutral.textTertiary, textSize: '12', top: '304' },
    setNumberUi: { textColor: neutral.text, textSize: '26', top: '267' },
    setLoginBtnUi: {
      text: ' ',
      textColor: '#FFFFFF',
      textSize: '15',
      imgPath: 'static/app/qorapp/imgs/login/btn_single_sign.png',
      color: brand.brand10,
      top: '358',
      width: '279',
      height: '40',
    },
    setSwitchUi: { text: '切换手机号', textColor: neutral.text, textSize: '16', top: '408' },
    setCheckBoxUi: {
      defaultChecked: 'false',
      unCheckedImgPath: 'static/app/qorapp/imgs/checkbox/unchecked.png',
      checkedImgPath: 'static/app/qorapp/icons/success.png',
      width: '16',
    },
    setAppPrivacyOne: { title: '【禾岚食品用户服务协议】', url: `${settings.h5SiteUrl}/#/pages/useragree/index` },
    setAppPrivacyTwo: { title: '【禾岚食品用户隐私政策】', url: `${settings.h5SiteUrl}/#/pages/index/index` },
    setPrivacyUi: {
      baseColor: neutral.textSecondary,
      protocolColor: brand.brand10,
      textSize: '12',
      vendorPrivacyPrefix: '【',
      vendorPrivacySuffix: '】',
      conectTexts: '[\'、\',\'、\',\'及\']',
      bottom: '137',
      marginLR: '36',
      expandAuthPageCheckedScope: true,
    },
    setPrivacyAlertUi: {
      needAutoLogin: true,
      radius: ['12', '12', '12', '12'],
      width: '315',
      height: '173',
      backgroundColor: neutral.bgContainer,
    },
    setPrivacyAlertTitleUi: { top: '20', alignment: '1', text: '提示', textSize: '18', textColor: neutral.text },
    setPrivacyAlertCloseUi: { needShow: false },
    setPrivacyAlertContentUi: {
      textSize: '14',
      left: '20',
      top: IS_IOS ? '53' : '0',
      baseColor: neutral.textSecondary,
      protocolColor: brand.brand10,
    },
    setPrivacyAlertConfirmUi: {
      top: IS_IOS ? '113' : '0',
      width: '132',
      height: '40',
      text: '同意',
      color: brand.brand10,
      textColor: neutral.bgContainer,
      textSize: '16',
    },
  },
} as const
