import { computed } from 'vue'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useUserStore } from '@/store/modules/user'

/** Whose points a page lists, and where: another delivery address changes nothing while it is open. */
export function useRecordFields() {
  const user = useUserStore()
  return {
    mobile: computed(() => user.userInfo?.mobile ?? ''),
    city: useStoreInfo().deliveryAddress.value.city ?? '',
  }
}
