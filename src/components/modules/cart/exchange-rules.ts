import type { ExchangeOffer } from '@/api/cart-data'
import { DeliveryType } from '@/constants/delivery'
import { StockStatus } from '@/constants/goods'
import { numberOr, toNumber } from '@/utils/numeric'

export interface ExchangeState {
  /** The cart reaches the promotion's amount. */
  isExchangeable: boolean
  /** How many different goods the customer has taken, and how many they may take. */
  exchangedNum: number
  exchangeNum: number
  deliveryType: DeliveryType
  /** The words that send the customer to other offers if this one is sold out, such as "返回看看". */
  elsewhere?: string
}

/** Stands for a limit that the services don't name. */
const anyNumber = Infinity

/** Returns the reason why the customer can't take one more piece of an exchange offer, or undefined if they can. */
export function findExchangeObstacle(offer: ExchangeOffer, { isExchangeable, exchangedNum, exchangeNum, deliveryType, elsewhere = '看看' }: ExchangeState) {
  const taken = toNumber(offer.cart_quantity)
  const most = toNumber(offer.max_buy_number)
  if (!isExchangeable)
    return '暂不满足换购条件，去凑单吧'
  if (!taken && exchangedNum >= exchangeNum)
    return `最多换购${exchangeNum}款商品哟~`
  if (offer.is_lack === StockStatus.OUT_OF_STOCK)
    return `换购商品被抢完啦，${elsewhere}其他活动吧~`
  if (deliveryType !== DeliveryType.SELF && most && taken >= most)
    return `该商品每单限购${most}件`
  if (numberOr(anyNumber, offer.limit_stock) <= taken)
    return '该活动换购商品数量已达上限，看看其他商品吧~'
  if (numberOr(anyNumber, offer.less_quantity) < 1 || taken >= numberOr(anyNumber, offer.true_quantity))
    return '库存不足'
}
