import { useUserStore } from '@/store/modules/user'
import { inTime } from '@/utils/in-time'

const FAREWELL_PAGE = '/pages/user-center/account-settings/deletion-complete'
const LONGEST_OPENING = 3000

/** What belongs to the phone and not to who used it; all else that the app has stored goes with the member. */
const KEPT = [
  'app_launched',
  'isAgreePrivacy',
  'isTwoPopup',
  'personalized-recommendation',
  'pauseUpdate',
  'notificationTipClosedTime',
  'notificationTipNextShowTime',
  'albumPermission',
  'cameraPermission',
  'callPermission',
  '__tracker_storage__',
  'simulator',
]

/** After the account was deleted: the pages about it close, and the phone forgets the member. */
export async function leaveForGood() {
  await inTime(Promise.resolve(uni.reLaunch({ url: FAREWELL_PAGE })), LONGEST_OPENING, '告别页未打开').catch(console.error)
  await useUserStore().forgetDeletedMember().catch(console.error)
  for (const key of uni.getStorageInfoSync().keys) {
    if (!KEPT.includes(key))
      uni.removeStorageSync(key)
  }
}
