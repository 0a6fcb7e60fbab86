import type { TopicGoodsQuestion } from './use-topic'
import type { GoodsItem } from '@/api/goods'
import type { StoreRecord } from '@/api/types'
import type { Question } from '@/components/base/ask-dialog'
import { computed } from 'vue'
import { searchStore } from '@/api/store'
import { queueToast } from '@/constants/common'
import { DeliveryType } from '@/constants/delivery'
import { BusinessType } from '@/constants/goods'
import { useAnswer } from '@/hooks/page/use-answer'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useDeliveryStore } from '@/store/modules/delivery'
import { whileLoading } from '@/utils/loading'
import { isSameId } from '@/utils/numeric'
import { queryClient, tellOnce } from '@/utils/query-client'
import { keepShown } from './use-topic'

interface Page {
  /** The business type of the topic's goods. */
  getBusinessType: () => BusinessType | undefined
  /** The request for the topic's goods, for the current store and delivery type. */
  getGoodsQuestion: () => TopicGoodsQuestion
  ask: (question: Question) => void
  /** Tells the customer that the goods are sent by parcel, and that they have to choose an address first. */
  explain: () => void
}

type Act = (goods: GoodsItem) => unknown

/**
 * Goods that are sent by parcel can't be delivered together with others. A customer with another delivery type has to
 * change that before they can add such goods to the cart.
 */
export function useNationwideGuard({ getBusinessType, getGoodsQuestion, ask, explain }: Page) {
  const { deliveryType, deliveryAddress, setCurrentStore } = useStoreInfo()
  const { ifStillHere } = usePageMoves()

  const isGuarded = computed(() => getBusinessType() === BusinessType.NATIONWIDE_DELIVERY && deliveryType.value !== DeliveryType.NATIONWIDE_DELIVERY)

  /** The store that would deliver to a customer who has chosen pickup. */
  const { answer: deliveringStore } = useAnswer({
    queryKey: () => ['/api/store/search', { deliveryAddress: deliveryAddress.value }],
    ask: () => {
      const { longitude, latitude, city } = deliveryAddress.value
      return searchStore<StoreRecord | StoreRecord[] | null>({
        longitude: String(longitude),
        latitude: String(latitude),
        city,
        returntype: 'one',
        delivery_type: DeliveryType.HUMMINGBIRD,
        is_change_delivery: true,
      })
    },
    enabled: () => isGuarded.value && deliveryType.value === DeliveryType.SELF,
    sameForAll: true,
  })

  /**
   * Calls `act` with the goods if the delivery type fits. If not, asks the customer to change it first, or tells them
   * to choose an address if it can't be changed here.
   */
  function guard(goods: GoodsItem, act: Act) {
    if (!isGuarded.value)
      return act(goods)
    const store = deliveryType.value === DeliveryType.SELF ? deliveringStore.value : undefined
    const sendsParcels = store && !Array.isArray(store) && store.delivery_type_list?.some(mode => mode.delivery_type === DeliveryType.NATIONWIDE_DELIVERY)
    if (!sendsParcels)
      return explain()
    ask({
      title: '配送提示',
      content: '您当前配送方式为【自提】\n加购后将改为【外送】',
      cancelTxt: '取消',
      confirmTxt: '确定',
      onConfirm: () => changeStore(store, goods, act),
    })
  }

  async function changeStore(store: StoreRecord, goods: GoodsItem, act: Act) {
    const former = getGoodsQuestion()
    setCurrentStore(store)
    useDeliveryStore().setDeliveryType(DeliveryType.NATIONWIDE_DELIVERY)
    const next = getGoodsQuestion()
    keepShown(former, next)
    const { queryKey, ask } = next
    try {
      const { category } = await whileLoading(() => queryClient.fetchQuery({ queryKey, queryFn: context => ask(tellOnce(context)) }))
      const found = category.flatMap(({ list }) => list).find(one => isSameId(one.goods_id, goods.goods_id))
      ifStillHere(() => found ? act(found) : queueToast('该商品已售罄'))
    }
    catch (error) {
      console.error(error)
      queryClient.resetQueries({ queryKey, exact: true })
    }
  }

  return { guard }
}
