import { settings } from '@/constants/settings'
import { openPage } from './navigation'
import { pageUrl } from './page-options'

export const PRIVACY_STORAGE_KEY = 'isAgreePrivacy'

/** An event of the app, with whether the user agreed to the privacy policy. */
export const PRIVACY_ANSWERED = 'privacyUpdated'

/** Whether the customer has agreed to the privacy policy. If that can't be read, it counts as no and `error` is set. */
export async function readPrivacyAgreement(): Promise<[error: unknown, agreed: boolean]> {
  try {
    const { data } = await uni.getStorage({ key: PRIVACY_STORAGE_KEY })
    return [null, data ? JSON.parse(data) === true : false]
  }
  catch (error) {
    console.error(error)
    return [error, false]
  }
}

export const openPrivacyPolicy = () => openSitePage('/#/pages/index/index')

export const openUserAgreement = () => openSitePage('/#/pages/useragree/index')

export const openAfterSalesTerms = () => openSitePage('/#/pages/salesagree/index')

export const openMemberServiceAgreement = () => openPage('/pages/subpackages/member-benefits/member-service/index')

function openSitePage(page: string) {
  openPage(pageUrl('/pages/common/webview', { url: settings.h5SiteUrl + page }))
}
