import { computed, ref } from 'vue'
import { cancelMembership, sendDeletionCode } from '@/api/user-centre'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useCountDown } from '@/hooks/time/use-count-down'
import { useUserStore } from '@/store/modules/user'
import { getCustomer } from '@/store/shopping-context'
import { stillWanted } from '@/utils/late-answers'
import { oneAtATime } from '@/utils/one-at-a-time'
import { handOverProof } from './deletion'

/** Lets the member prove with an SMS code that the account is theirs, before they can delete it. */
export function useCodeProof() {
  const user = useUserStore()
  const page = usePageMoves()
  const once = oneAtATime()
  const { countDown, isPending, start, terminate } = useCountDown()

  const mobile = computed(() => user.userInfo?.mobile ?? '')
  const code = ref('')
  const wasRequested = ref(false)
  const isWrong = ref(false)
  const canGoOn = computed(() => wasRequested.value && code.value !== '')

  const requestCode = () => once('code', async () => {
    if (!mobile.value || isPending.value)
      return
    code.value = ''
    wasRequested.value = true
    start()
    try {
      await sendDeletionCode(mobile.value)
    }
    catch (error) {
      console.error(error)
      terminate()
    }
  })

  const check = () => once('check', async () => {
    if (!canGoOn.value)
      return
    const proof = { mobile: mobile.value, code: code.value }
    const isSameMember = stillWanted(getCustomer)
    try {
      const answer = await cancelMembership({ ...proof, type: '1' })
      if (!isSameMember())
        return
      if (answer !== 1) {
        isWrong.value = true
        return
      }
      page.ifStillHere(() => handOverProof(proof))
      page.open('/pages/user-center/account-settings/confirm-deletion')
    }
    catch (error) {
      console.error(error)
    }
  })

  return { mobile, code, isWrong, countDown, isPending, canGoOn, isChecking: computed(() => once.isBusy('check')), requestCode, check }
}
