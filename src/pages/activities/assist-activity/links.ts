import type { AssistInviteDetail } from '@/api/boost'
import { BoostType } from '@/constants/assist'
import { pageUrl } from '@/utils/page-options'

const ROOT = '/pages/activities/assist-activity'

export const ACTIVITY_PAGE = `${ROOT}/index`
export const RECORDS_PAGE = `${ROOT}/record/index`
export const invitePage = (boost_invite_id: string | number) => pageUrl(`${ROOT}/detail/index`, { boost_invite_id })

/** The first part of the query keys for the friends of an invitation. */
export const FRIENDS_QUERY = 'assist-friends'

/** The page that an invited friend opens: the usual one, unless the offer has a page of its own. */
export function friendLink({ boost_type, assist_url }: Pick<AssistInviteDetail, 'boost_type' | 'assist_url'>, boost_invite_id: string | number, invite_uid?: string | number) {
  const page = (boost_type === BoostType.INVITE_GIFT && assist_url) || `${ROOT}/assist/index`
  const [, query] = pageUrl('', { boost_invite_id, invite_uid }).split('?')
  return `${page}${page.includes('?') ? '&' : '?'}${query}`
}
