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
  /** Of the topic's goods. */
  getBusinessType: () => BusinessType | undefined
  /** To the services, as the customer shops now. */
  getGoodsQuestion: () => TopicGoodsQuestion
  ask: (question: Question) => void
  /** Says that the goods go by parcel, to an address that has to be chosen first. */
  explain: () => void
}

type Act = (goods: GoodsItem) => unknown

/** Goods that go by parcel can't be taken along with a dinner: whoever shops otherwise is asked to change that first. */
export function useNationwideGuard({ getBusinessType, getGoodsQuestion, ask, explain }: Page) {
  const { deliveryType, deliveryAddress, setCurrentStore } = useStoreInfo()
  const { ifStillHere } = usePageMoves()

  const isGuarded = computed(() => getBusinessType() === BusinessType.NATIONWIDE_DELIVERY && deliveryType.value !== DeliveryType.NATIONWIDE_DELIVERY)

  /** What would deliver to who collects their goods now. */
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

  /** Does with the goods what the customer wants, at once or after the change. */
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
