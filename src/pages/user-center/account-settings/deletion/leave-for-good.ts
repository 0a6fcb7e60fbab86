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

/** Storage keys that belong to the phone, not to the member. After a deletion, all others are removed. */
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
  'locationPermission',
  TRACKING_ID_KEY,
  // The page host's own id for the device.
  '__DC_STAT_UUID',
  'simulator',
]

/** After a deletion: opens the farewell page in place of all others, and removes the member's data from the phone. */
export async function leaveForGood() {
  // Ends the login at once: otherwise, a refused request would end it, and open the login page over the farewell page.
  const forgetting = useUserStore().forgetDeletedMember().catch(console.error)
  await inTime(Promise.resolve(uni.reLaunch({ url: FAREWELL_PAGE })), LONGEST_OPENING, '告别页未打开').catch(console.error)
  await forgetting
  clearStorage()
}

/** Removes the member's data like `leaveForGood`, but opens no page. For a login that has already ended. */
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
