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

/** `errno`: the shop has closed, or never was. */
const GONE = ['153005', '153001']
/** Milliseconds to read why the page closes. */
const READING_TIME = 1500

/** The shop that the page was opened with, by its id or by a scanned code, which also names the company. */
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
    // Until the page knows what it was opened with, no shop is its own.
    queryKey: () => ['gift-card shop', isDecoded.value && question.value],
    async ask(call) {
      const answer = await getCardTopic(question.value, call)
      return answer?.topic ? answer : null
    },
    enabled: isDecoded,
    keepsAnswer: true,
  })

  // What was ordered can't be sold again.
  useAppEvent(CARD_ORDER_CREATED, shop.reload)

  const isGone = computed(() => GONE.includes(refusalOf(shop.error.value).errno ?? ''))
  // Without a city the service may not know the shop yet; a new place or company may bring it after all.
  watch(shop.error, (error) => {
    if (question.value.city && isGone.value)
      whenOnTop(() => shop.error.value === error && closeOrGoHome(), { after: READING_TIME })
  })

  /** What is gone would not load at a second try. */
  const shopState = computed(() => shop.state.value === 'error' && isGone.value ? 'empty' : shop.state.value)

  return {
    shop: shop.answer,
    state: computed(() => isDecoded.value || !options.scene ? shopState.value : scene.state.value),
    retry: () => isDecoded.value ? shop.reload() : scene.reload(),
  }
}
