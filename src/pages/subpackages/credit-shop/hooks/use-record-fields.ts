import { computed } from 'vue'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useUserStore } from '@/store/modules/user'

/** The member and the city for a list of points. The city stays the same when the delivery address changes. */
export function useRecordFields() {
  const user = useUserStore()
  return {
    mobile: computed(() => user.userInfo?.mobile ?? ''),
    city: useStoreInfo().deliveryAddress.value.city ?? '',
  }
}
