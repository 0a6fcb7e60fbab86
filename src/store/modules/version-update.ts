import type { VersionInfo } from '@/api/user-centre'
import { defineStore } from 'pinia'
import { computed, ref } from 'vue'
import { getNewestVersion } from '@/api/user-centre'
import { isApp } from '@/platform/build'
import { numberOr, toNumber } from '@/utils/numeric'
import { storage } from '@/utils/storage'

export const UPDATE_PAGE = '/pages/update-version/index'

/** Opens the update page. Ignores errors, because the page host refuses if the page is already opening. */
export const openUpdatePage = () => uni.reLaunch({ url: UPDATE_PAGE, fail: () => {} })

export const PAUSE_KEY = 'pauseUpdate'
const DAY = 86_400_000

export const useVersionUpdateStore = defineStore('versionUpdate', () => {
  const versionData = ref<VersionInfo | null>(null)
  /** The reminder was closed since the app started. */
  const isCancelUpdate = ref(false)
  const isPaused = ref(false)
  const runningCode = numberOr(Infinity, uni.getAppBaseInfo().appVersionCode)

  const hasNewVersion = computed(() => runningCode < toNumber(versionData.value?.version_code))
  const mustUpdate = computed(() => runningCode < toNumber(versionData.value?.force_update_code))
  const shouldShowUpdatePop = computed(() => !isPaused.value && hasNewVersion.value)

  /** Looks for a new version, and returns whether the service answered. WeChat updates the mini program by itself. */
  async function checkUpdate({ tellNoAnswer = false } = {}) {
    if (!isApp)
      return false
    let isAnswered = true
    isPaused.value = await storage.get(PAUSE_KEY, false)
    try {
      versionData.value = await getNewestVersion({ tellNoAnswer })
    }
    catch (error) {
      console.error(error)
      isAnswered = false
    }
    if (mustUpdate.value)
      openUpdatePage()
    return isAnswered
  }

  /** Closes the reminder for that many days, at least for one. */
  async function cancelUpdate(days?: number | string) {
    isCancelUpdate.value = true
    await storage.set(PAUSE_KEY, true, (toNumber(days) > 0 ? toNumber(days) : 1) * DAY)
  }

  return { versionData, isCancelUpdate, hasNewVersion, mustUpdate, shouldShowUpdatePop, checkUpdate, cancelUpdate }
})
