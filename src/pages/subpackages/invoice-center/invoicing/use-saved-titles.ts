import type { InvoiceTitle } from '@/api/invoice'
import type { InvoiceTitleType } from '@/constants/invoice'
import { watch } from 'vue'
import { getInvoiceTitles } from '@/api/invoice'
import { useAnswer } from '@/hooks/page/use-answer'
import { useAppEvent } from '@/hooks/page/use-app-event'
import { useUserStore } from '@/store/modules/user'
import { OWN_RECORDS_RENEWAL } from '@/utils/query-client'
import { isDefaultTitle } from './title-texts'

interface SavedTitlesSettings {
  titleType: () => InvoiceTitleType
  enabled: () => boolean
  choose: (title: InvoiceTitle) => void
}

/** Loads the invoice titles of one kind that the customer has saved. */
export function useSavedTitles({ titleType, enabled, choose }: SavedTitlesSettings) {
  const user = useUserStore()
  const { answer: titles, state, reload, renew } = useAnswer({
    queryKey: () => ['invoice-titles', titleType()],
    ask: call => getInvoiceTitles(String(user.userInfo?.uid ?? ''), titleType(), call),
    forMembers: true,
    enabled,
    reloadsOnReturn: false,
  })
  useAppEvent(OWN_RECORDS_RENEWAL, reload)
  let isDefaultDue = false

  /** Chooses the default title as soon as the titles are loaded. One that is saved later is not chosen by itself. */
  function chooseDefault() {
    isDefaultDue = true
  }

  watch(titles, (list) => {
    if (!list || !isDefaultDue)
      return
    isDefaultDue = false
    const title = list.find(isDefaultTitle) ?? list[0]
    if (title)
      choose(title)
  })

  return { titles, state, reload, renew, chooseDefault }
}
