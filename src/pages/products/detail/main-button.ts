import type { Purchase } from './describe-purchase'
import type { GoodsDetail } from '@/api/goods-detail'
import { isSet } from '@/utils/numeric'

type MainButton = { kind: 'stepper', text?: undefined } | { kind: 'outlined' | 'grey' | 'notice' | 'add', text: string }

/** Returns the main button of the page, which depends on what the customer can do with the goods now. */
export function getMainButton(goods: GoodsDetail | undefined, purchase: Purchase): MainButton {
  const { buttonText, isLacking, isFlashSoldOut, isFlashSaleStart, canSelectTime, count } = purchase
  if (isLacking || isFlashSoldOut) {
    if (buttonText)
      return { kind: 'outlined', text: buttonText }
    if (isFlashSoldOut)
      return { kind: 'grey', text: '已抢光' }
    return goods ? { kind: 'notice', text: isSet(goods.is_remind) ? '已订阅' : '到货通知' } : { kind: 'grey', text: '补货中' }
  }
  if (count)
    return { kind: 'stepper' }
  if (isFlashSaleStart)
    return { kind: 'add', text: '立即抢' }
  return { kind: 'add', text: canSelectTime ? '选时间' : '加入购物车' }
}
