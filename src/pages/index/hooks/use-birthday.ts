import { useQuery } from '@tanstack/vue-query'
import { storeToRefs } from 'pinia'
import { computed } from 'vue'
import { getBirthday } from '@/api/home'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { TipType, useTipStore } from '@/store/modules/tip'
import { useUserStore } from '@/store/modules/user'
import { queryClient } from '@/utils/query-client'

/** The greeting on a member's birthday. Once closed, it does not come again until they have logged out. */
export function useBirthday() {
  const { deliveryAddress, storeId } = useStoreInfo()
  const { isMember } = storeToRefs(useUserStore())
  const tips = useTipStore()

  const { data: greeting } = useQuery(computed(() => ({
    queryKey: ['api/user/birthday', deliveryAddress.value.city, isMember.value],
    queryFn: async () => await getBirthday(deliveryAddress.value.city) ?? {},
    enabled: isMember.value && Boolean(deliveryAddress.value.city && storeId.value) && tips.canShow(TipType.BIRTHDAYGIFT_POP),
  })), queryClient)

  const isBirthdayOpen = computed(() => isMember.value && Boolean(greeting.value?.is_open) && tips.canShow(TipType.BIRTHDAYGIFT_POP))

  return { greeting, isBirthdayOpen, closeBirthday: () => tips.dontShow(TipType.BIRTHDAYGIFT_POP) }
}
