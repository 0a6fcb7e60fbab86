import { computed } from 'vue'
import { getBarcode } from '@/api/barcodes'
import { useAnswer } from '@/hooks/page/use-answer'
import { keepMemberCode, readMemberCode } from '@/store/member-code'
import { useUserStore } from '@/store/modules/user'

/** The member's code for the till. Once loaded, it stays on the phone, because tills often have no network. */
export function useMemberCode() {
  const user = useUserStore()
  const mobile = computed(() => user.userInfo?.mobile ?? '')

  async function load() {
    const owner = mobile.value
    const picture = await getBarcode(owner)
    if (owner === mobile.value)
      keep({ mobile: owner, picture })
    return picture
  }

  /** Saves the code on the phone. Ignores a failure, as on a full phone, so that the code is still shown. */
  function keep(code: Parameters<typeof keepMemberCode>[0]) {
    try {
      keepMemberCode(code)
    }
    catch (error) {
      console.error(error)
    }
  }

  const { answer, state, reload } = useAnswer({
    queryKey: () => ['/api/membercard/barcode/mobile', mobile.value],
    ask: load,
    forMembers: true,
    enabled: () => Boolean(mobile.value),
  })
  const code = computed(() => answer.value ?? (mobile.value && readMemberCode(mobile.value)))

  return { code, state, reload }
}
