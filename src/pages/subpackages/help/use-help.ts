import type { CallOptions } from '@/utils/request/request'
import { useAnswer } from '@/hooks/page/use-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'

/**
 * Loads a part of the current store's help centre, again each time the customer comes back to the page. `getSubject`
 * identifies the part, and returns nothing until the page knows it.
 */
export function useHelp<Answer>(getSubject: () => string | undefined, ask: (storeId: string, call: CallOptions) => Promise<Answer>) {
  const { storeId } = useStoreInfo()
  return useAnswer({
    queryKey: () => ['help', storeId.value, getSubject()],
    ask: call => ask(storeId.value, call),
    subject: getSubject,
    reloadsOnShow: true,
  })
}
