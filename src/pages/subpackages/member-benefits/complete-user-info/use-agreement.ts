import { computed, ref } from 'vue'
import { getMemberAgreements } from '@/api/programme'
import { useAnswer } from '@/hooks/page/use-answer'

/** What `MemberServiceAgreement` offers. */
export interface AgreementPopup {
  open: (asksForConsent: boolean) => void
}

/**
 * The customer's consent to the member agreements. The first time, they have to give it in the popup with the texts.
 * After that, a tap on the checkbox is enough.
 */
export function useAgreement() {
  const { answer, state, reload } = useAnswer({ queryKey: ['/api/advert/getservicelist'], ask: getMemberAgreements, sameForAll: true })
  const agreements = computed(() => answer.value ?? [])
  const names = computed(() => agreements.value.map(({ name }) => name).join('、'))

  const agreementPopup = ref<AgreementPopup>()
  const isAgreed = ref(false)
  let hasRead = false

  function openAgreements(asksForConsent = !isAgreed.value) {
    if (state.value === 'error')
      reload()
    agreementPopup.value?.open(asksForConsent)
  }

  function tick(value: boolean) {
    if (value && !hasRead)
      openAgreements()
    else
      isAgreed.value = value
  }

  function agree() {
    hasRead = true
    isAgreed.value = true
  }

  return { agreements, names, state, reload, agreementPopup, isAgreed, openAgreements, tick, agree, disagree: () => isAgreed.value = false }
}
