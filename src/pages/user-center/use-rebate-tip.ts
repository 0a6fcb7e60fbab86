import type { Numeric } from '@/utils/numeric'
import { onShow } from '@dcloudio/uni-app'
import { storeToRefs } from 'pinia'
import { ref, watch } from 'vue'
import { REBATE_TAG } from '@/api/member-tab'
import { useUserStore } from '@/store/modules/user'

/** Storage key of the members who have closed the tip on this phone: a JSON list of their ids as text. */
const KEY = 'lookedRebateMergeToBalanceTip'

/** Tells members of the rebate programme that their rebates are now part of the balance, until they close the tip. */
export function useRebateTip(getTag: () => Numeric) {
  const { userInfo, isLogin } = storeToRefs(useUserStore())
  const isRebateTipShown = ref(false)
  const getId = () => String(userInfo.value?.id ?? '')

  watch([getTag, getId], ([tag, id]) => {
    isRebateTipShown.value = Number(tag) === REBATE_TAG && Boolean(id) && !readReaders().includes(id)
  }, { immediate: true })

  onShow(() => {
    if (!isLogin.value)
      attempt(() => uni.removeStorageSync(KEY))
  })

  function dismissRebateTip() {
    isRebateTipShown.value = false
    attempt(() => uni.setStorageSync(KEY, JSON.stringify([...readReaders(), getId()])))
  }

  return { isRebateTipShown, dismissRebateTip }
}

function readReaders(): string[] {
  const readers: unknown = attempt(() => JSON.parse(uni.getStorageSync(KEY) || '[]'))
  return Array.isArray(readers) ? readers.map(String) : []
}

function attempt<Result>(work: () => Result) {
  try {
    return work()
  }
  catch (error) {
    console.error(error)
  }
}
