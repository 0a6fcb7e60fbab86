import type { MemberCenterInfo } from '@/api/member'
import type { MyInfo } from '@/api/user-centre'
import { updateMyInfo } from '@/api/user-centre'
import { useUserStore } from '@/store/modules/user'
import { getCustomer } from '@/store/shopping-context'
import { stillWanted } from '@/utils/late-answers'
import { queryClient } from '@/utils/query-client'

type ProfileFields = Partial<Pick<MyInfo, 'name' | 'avatar' | 'birthday' | 'gender'>>

const MY_INFO = { queryKey: ['/api/my/getinfo'] }
const MEMBER_CENTRE = { queryKey: ['/api/member/centerInfo'] }

/** Saves the fields and shows them on all pages at once, even if these can't be loaded again. */
export async function saveProfile(fields: ProfileFields) {
  const user = useUserStore()
  const isSameCustomer = stillWanted(getCustomer)
  await updateMyInfo(fields)
  if (!isSameCustomer())
    return

  if (fields.name !== undefined)
    user.updateUsername(fields.name)
  if (fields.avatar !== undefined && user.userInfo)
    user.updateUserInfo({ ...user.userInfo, avatar: fields.avatar })
  queryClient.setQueriesData<MyInfo | null>(MY_INFO, info => info && { ...info, ...fields })
  queryClient.setQueriesData<MemberCenterInfo | null>(MEMBER_CENTRE, centre =>
    centre?.member_info ? { ...centre, member_info: { ...centre.member_info, name: fields.name ?? centre.member_info.name, avatar: fields.avatar ?? centre.member_info.avatar } } : centre)
  for (const query of [MY_INFO, MEMBER_CENTRE])
    queryClient.invalidateQueries(query).catch(console.error)
}
