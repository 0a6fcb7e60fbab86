import { onLoad } from '@dcloudio/uni-app'
import { computed, ref } from 'vue'
import { getCardGift, receiveCardGift } from '@/api/gift-cards'
import { useAnswer } from '@/hooks/page/use-answer'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useSubmit } from '@/hooks/page/use-submit'
import { pageUrl, usePageOptions } from '@/utils/page-options'

/** The look of a card that can't be taken, by the `error_code` of the reason. */
const LOOKS: Record<string, { isFaded?: boolean, stamp?: string }> = {
  1: { isFaded: true, stamp: 'getted' },
  2: { stamp: 'isout' },
  3: { isFaded: true },
  4: { stamp: 'getback' },
}

/** For a friend who has opened the link to a gift card: loads the card, and lets them take it. */
export function useReceivedGift() {
  const options = usePageOptions()
  const { open } = usePageMoves()
  const hasLoaded = ref(false)
  onLoad(() => void (hasLoaded.value = true))

  const about = computed(() => {
    const { original_uid = '', card_id = '', gift_limit_time = '', gift_time = '' } = options
    return { original_uid, card_id, gift_limit_time, gift_time }
  })
  const { answer: gift, state, reload } = useAnswer({
    queryKey: () => ['api/card/sharePage', about.value],
    ask: call => getCardGift(about.value, call),
    enabled: hasLoaded,
    forMembers: true,
    reloadsOnShow: true,
  })

  async function receive() {
    try {
      await receiveCardGift({ original_uid: about.value.original_uid, send_token: options.send_token ?? '' })
    }
    catch (error) {
      // Loads the gift again: its card may have arrived although the answer got lost, or another friend was quicker.
      await reload()
      throw error
    }
  }
  const { submit: take, isSending: isTaking } = useSubmit(receive, () => {
    const { card_name, card_url } = gift.value ?? {}
    return open(pageUrl('/pages/subpackages/electronic-card/received-card-success', { card_name, card_url }))
  })

  return {
    gift,
    state,
    reload,
    look: computed(() => LOOKS[String(gift.value?.error_data?.error_code)] ?? {}),
    obstacle: computed(() => gift.value?.error_data?.error_msg),
    take,
    isTaking,
  }
}
