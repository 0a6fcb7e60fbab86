import { getPlannedRecipe, getRecipe } from '@/api/cookbook'
import { useStoreAnswer } from '@/hooks/place/use-store-answer'
import { useStoreInfo } from '@/hooks/place/use-store-info'

function useStoreFields() {
  const { storeId, deliveryType } = useStoreInfo()
  return {
    getKey: () => ({ storeId: storeId.value, deliveryType: deliveryType.value }),
    getFields: () => ({ store_id: Number(storeId.value), delivery_type: deliveryType.value }),
  }
}

/** Loads the recipe that is planned for a day, with the goods that the current store has for it. */
export function usePlannedRecipe(getDate: () => string) {
  const { getKey, getFields } = useStoreFields()
  return useStoreAnswer({
    queryKey: () => ['/api/cookbook/getdetailbyidorplandate', { ...getKey(), planDate: getDate() }],
    ask: options => getPlannedRecipe({ ...getFields(), plan_date: getDate() }, options),
    enabled: () => Boolean(getDate()),
  })
}

export function useRecipe(getId: () => string) {
  const { getKey, getFields } = useStoreFields()
  return useStoreAnswer({
    queryKey: () => ['/api/cookbook/getdetailbycookbookid', { ...getKey(), cookbookId: getId() }],
    ask: options => getRecipe({ ...getFields(), cook_book_id: getId() }, options),
    subject: getId,
  })
}
