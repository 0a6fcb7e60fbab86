import { loginNews } from '@/store/login-news'
import { TIP_CLOSED_KEY, TIP_NEXT_SHOW_KEY } from '@/store/modules/permission'
import { useUserStore } from '@/store/modules/user'
import { PAUSE_KEY } from '@/store/modules/version-update'
import { inTime } from '@/utils/in-time'
import { PRIVACY_STORAGE_KEY } from '@/utils/privacy'
import { REFUSAL_KEY } from '@/utils/privacy-refusal'
import { TRACKING_ID_KEY } from '@/utils/tracker/device'

const FAREWELL_PAGE = '/pages/user-center/account-settings/deletion-complete'
const LONGEST_OPENING = 3000

/** What belongs to the phone and not to who used it; all else that the app has stored goes with the member. */
const KEPT = [
  'app_launched',
  PRIVACY_STORAGE_KEY,
  REFUSAL_KEY,
  'personalized-recommendation',
  PAUSE_KEY,
  TIP_CLOSED_KEY,
  TIP_NEXT_SHOW_KEY,
  'albumPermission',
  'cameraPermission',
  'callPermission',
  TRACKING_ID_KEY,
  // The host's own id of the device.
  '__DC_STAT_UUID',
  'simulator',
]

/** After the account was deleted: the pages about it close, and the phone forgets the member. */
export async function leaveForGood() {
  // At once: a call that is refused for the dead login would open the login page over the farewell.
  const forgetting = useUserStore().forgetDeletedMember().catch(console.error)
  await inTime(Promise.resolve(uni.reLaunch({ url: FAREWELL_PAGE })), LONGEST_OPENING, '告别页未打开').catch(console.error)
  await forgetting
  clearStorage()
}

/** The same for a login that has ended by itself. */
export async function forgetTraces() {
  await loginNews.deleted.tell()
  clearStorage()
}

function clearStorage() {
  for (const key of uni.getStorageInfoSync().keys) {
    if (!KEPT.includes(key))
      uni.removeStorageSync(key)
  }
}
