import type { StoreOpening } from '@/api/topics'
import { computed, ref, watch } from 'vue'
import { getStoreOpening } from '@/api/topics'
import { useAnswer } from '@/hooks/page/use-answer'
import { getWindowInfo } from '@/utils/layout'

/** The height of the pictures until the size of the first one is known, in device pixels. */
const USUAL_HEIGHT = 375

/** Returns the pictures to show now; none outside their dates. */
export function getOpeningBanners({ opening_banner, opening_banner_start_date, opening_banner_end_date }: StoreOpening, now = Date.now() / 1000) {
  const [start, end] = [opening_banner_start_date, opening_banner_end_date].map(date => Number.parseFloat(String(date))).sort((one, other) => one - other)
  return start <= now && now <= end ? opening_banner ?? [] : []
}

/** The pictures above the topic of a store that is about to open. */
export function useStoreOpening(getStoreId: () => string | undefined) {
  const { answer, state, reload } = useAnswer({
    queryKey: () => ['/api/store/openinginfo', getStoreId()],
    ask: call => getStoreOpening(getStoreId() ?? '', call),
    enabled: () => Boolean(getStoreId()),
    sameForAll: true,
  })
  const banners = computed(() => answer.value ? getOpeningBanners(answer.value) : [])

  const height = ref(USUAL_HEIGHT)
  watch(() => banners.value[0], async (src) => {
    if (!src)
      return
    try {
      const picture = await uni.getImageInfo({ src })
      if (picture.width && picture.height)
        height.value = getWindowInfo().windowWidth / picture.width * picture.height
    }
    catch (error) {
      console.error('获取新店图片尺寸失败:', error)
    }
  }, { immediate: true })

  return { banners, height, state, reload }
}
