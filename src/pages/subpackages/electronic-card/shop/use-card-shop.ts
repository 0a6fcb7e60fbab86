import { onLoad } from '@dcloudio/uni-app'
import { computed, ref, watch } from 'vue'
import { decodeCardScene, getCardTopic } from '@/api/gift-cards'
import { useAnswer } from '@/hooks/page/use-answer'
import { useAppEvent } from '@/hooks/page/use-app-event'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { closeOrGoHome } from '@/utils/navigation'
import { usePageOptions } from '@/utils/page-options'
import { refusalOf } from '@/utils/request/failure'
import { CARD_ORDER_CREATED } from '../hand-off'

/** `errno` of refusals: the shop has closed, or never existed. */
const GONE = ['153005', '153001']
/** The time to read why the page closes, in ms. */
const READING_TIME = 1500

/** Loads the shop that the page's link names, by its id or by a scanned code. A code also stands for the company. */
export function useCardShop() {
  const options = usePageOptions()
  const { companyId: currentCompany, location } = useStoreInfo()
  const { whenOnTop } = usePageMoves()

  const isLoaded = ref(false)
  onLoad(() => void (isLoaded.value = true))

  const scene = useAnswer({
    queryKey: () => ['gift-card scene', options.scene],
    ask: call => decodeCardScene(options.scene ?? '', call),
    enabled: () => Boolean(options.scene),
    reloadsOnReturn: false,
    sameForAll: true,
  })
  const isDecoded = computed(() => isLoaded.value && (!options.scene || scene.state.value === 'there' || scene.state.value === 'empty'))

  const question = computed(() => ({
    topic_id: String(scene.answer.value?.topic_id || options.topic_id || ''),
    company_id: scene.answer.value?.company_id || currentCompany.value,
    city: location.value?.city ?? '',
  }))
  const shop = useAnswer({
    // `false` until the page knows its shop, so that it shows no other one from the cache.
    queryKey: () => ['gift-card shop', isDecoded.value && question.value],
    async ask(call) {
      const answer = await getCardTopic(question.value, call)
      return answer?.topic ? answer : null
    },
    enabled: isDecoded,
    keepsAnswer: true,
  })

  // After an order, fewer cards are left.
  useAppEvent(CARD_ORDER_CREATED, shop.reload)

  const isGone = computed(() => GONE.includes(refusalOf(shop.error.value).errno ?? ''))
  // Leaves the page if the shop is gone. Waits for the city, because the service may not know the shop without it, and
  // stays if a new city or company brings the shop after all.
  watch(shop.error, (error) => {
    if (question.value.city && isGone.value)
      whenOnTop(() => shop.error.value === error && closeOrGoHome(), { after: READING_TIME })
  })

  /** A shop that is gone counts as `empty`, because trying again would not help. */
  const shopState = computed(() => shop.state.value === 'error' && isGone.value ? 'empty' : shop.state.value)

  return {
    shop: shop.answer,
    state: computed(() => isDecoded.value || !options.scene ? shopState.value : scene.state.value),
    retry: () => isDecoded.value ? shop.reload() : scene.reload(),
  }
}
