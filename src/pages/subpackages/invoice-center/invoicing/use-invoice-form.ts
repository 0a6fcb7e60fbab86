import type { InvoiceForm, InvoiceTitle } from '@/api/invoice'
import type { InvoiceTitleType } from '@/constants/invoice'
import { onLoad } from '@dcloudio/uni-app'
import { computed, reactive, ref, watch } from 'vue'
import { getInvoiceDetail } from '@/api/invoice'
import { useLogin } from '@/hooks/member/use-login'
import { useAnswer } from '@/hooks/page/use-answer'
import { hasNoTitle, newInvoice, takeApplication, takeKind, takeTitle } from './invoice-form'
import { useSavedTitles } from './use-saved-titles'

/** The form for an invoice. If it replaces an earlier one, `applyId` names that, and the form starts with its data. */
export function useInvoiceForm(applyId: () => string) {
  const { isMember } = useLogin()
  const form = reactive<InvoiceForm>(newInvoice())
  const isFilled = ref(false)

  const former = useAnswer({
    queryKey: () => ['invoice-to-change', applyId()],
    ask: call => getInvoiceDetail(applyId(), call),
    forMembers: true,
    enabled: () => Boolean(applyId()),
    reloadsOnReturn: false,
  })
  const chooseTitle = (title: InvoiceTitle) => void Object.assign(form, takeTitle(title))
  const titles = useSavedTitles({ titleType: () => form.invoice_title_type, enabled: () => isFilled.value, choose: title => hasNoTitle(form) && chooseTitle(title) })

  onLoad(() => {
    isFilled.value = !applyId()
    if (isFilled.value)
      titles.chooseDefault()
  })

  watch(former.answer, (application) => {
    // After a new login, the application loads again, but the customer may already have changed the form.
    if (!application || isFilled.value)
      return
    Object.assign(form, takeApplication(application))
    isFilled.value = true
  })

  function switchKind(type: InvoiceTitleType) {
    if (type === form.invoice_title_type)
      return
    Object.assign(form, takeKind(type))
    titles.chooseDefault()
  }

  /** If the form replaces an invoice, it appears only once that has loaded: otherwise, it would send empty fields. */
  const state = computed(() => {
    if (applyId())
      return former.state.value
    return isMember.value ? 'there' : 'off'
  })

  return { form, state, reload: former.reload, former: former.answer, titles, chooseTitle, switchKind }
}
