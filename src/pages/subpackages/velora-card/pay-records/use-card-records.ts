import { computed } from 'vue'
import { getCardFlow, getNextFlowPage, getOtherCardFlow } from '@/api/stored-cards'
import { useLogin } from '@/hooks/member/use-login'
import { usePagedList } from '@/hooks/page/use-paged-list'
import { useStoreInfo } from '@/hooks/place/use-store-info'

/** The payments with a card, and the money that was added to it. */
export function useCardRecords(options: Readonly<Partial<Record<string, string>>>) {
  const { isMember } = useLogin()
  const { location } = useStoreInfo()
  const isOtherCard = () => options.isOtherCard === 'true'
  const city = () => location.value?.city ?? ''
  const queryKey = computed(() => isOtherCard() ? ['/api/card/othercardflow', { id: options.id }] : ['/api/card/flow', { id: options.id, city: city() }])
  const canAsk = computed(() => isMember.value && Boolean(options.id))

  const list = usePagedList({
    queryKey,
    fetchPage: (page, _, call) => isOtherCard()
      ? getOtherCardFlow({ card_id: options.id ?? '', page }, call)
      : getCardFlow({ bind_id: options.id ?? '', city: city(), page }, call),
    getNextPage: getNextFlowPage,
    enabled: canAsk,
  })

  return { queryKey, canAsk, list }
}
