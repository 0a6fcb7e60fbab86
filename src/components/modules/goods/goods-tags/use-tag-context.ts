import type { TagContext } from './tags'
import { computed } from 'vue'
import { useDeliveryStore } from '@/store/modules/delivery'

interface SubTagFlags {
  showNationwideSubTag?: boolean
  showInstantSubTag?: boolean
}

export function useTagContext(flags: SubTagFlags) {
  const delivery = useDeliveryStore()

  function nameOtherWay() {
    if (flags.showNationwideSubTag)
      return '可送全国'
    return flags.showInstantSubTag ? `可${delivery.businessTypeName}` : ''
  }

  return computed<TagContext>(() => ({ otherWay: nameOtherWay(), deliveryType: delivery.deliveryType }))
}
