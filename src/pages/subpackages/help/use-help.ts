import type { CallOptions } from '@/utils/request/request'
import { useAnswer } from '@/hooks/page/use-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'

/** What the help centre of the current store answers, asked again each time the page shows. `getSubject`: what it is asked about, once that is known. */
export function useHelp<Answer>(getSubject: () => string | undefined, ask: (storeId: string, call: CallOptions) => Promise<Answer>) {
  const { storeId } = useStoreInfo()
  return useAnswer({
    queryKey: () => ['help', storeId.value, getSubject()],
    ask: call => ask(storeId.value, call),
    subject: getSubject,
    reloadsOnShow: true,
  })
}
