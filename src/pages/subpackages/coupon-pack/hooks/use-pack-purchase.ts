import type { CouponPackDetail } from '@/api/coupon-packs'
import { ref } from 'vue'
import { checkPackOrder } from '@/api/coupon-packs'
import { queueToast } from '@/constants/common'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { whileLoading } from '@/utils/loading'
import { toNumber } from '@/utils/numeric'
import { oneAtATime } from '@/utils/one-at-a-time'
import { pageUrl } from '@/utils/page-options'
import { keepPackCheck } from '../pack-check'

interface PurchaseSettings {
  couponPackInfo?: CouponPackDetail
  storeId: string
}

const LIMIT_REACHED = '已达到限购数量~'

/** Lets the customer choose how many packs to buy, then checks the order and opens the page that confirms it. */
export function usePackPurchase(settings: PurchaseSettings, onChecked: () => void) {
  const page = usePageMoves()
  const once = oneAtATime()
  const quantity = ref(1)
  /** The text in the field. It becomes the `quantity` only when the customer has finished typing. */
  const text = ref('1')

  const countOf = (field: 'quantity_less' | 'user_less_quantity' | 'user_used_quantity' | 'limit_number') => toNumber(settings.couponPackInfo?.[field])

  function choose(count: number) {
    quantity.value = count
    text.value = String(count)
  }

  function leaveField() {
    const typed = Number.parseInt(text.value)
    if (typed !== quantity.value)
      choose(Math.max(Math.min(typed || 1, countOf('user_less_quantity')), 1))
    text.value = String(quantity.value)
  }

  function reduce() {
    leaveField()
    if (quantity.value > 1)
      choose(quantity.value - 1)
  }

  function add() {
    leaveField()
    if (quantity.value >= countOf('quantity_less'))
      queueToast('库存不足')
    else if (quantity.value >= countOf('user_less_quantity'))
      queueToast(LIMIT_REACHED)
    else
      choose(quantity.value + 1)
  }

  /** Returns why the chosen number of packs can't be bought, or nothing if it can. */
  function findObstacle() {
    const left = countOf('user_less_quantity')
    if (left <= 0)
      return '库存不足，请修改库存'
    if (quantity.value <= left)
      return
    const limit = countOf('limit_number')
    return limit > 0 && limit < countOf('user_used_quantity') + quantity.value ? LIMIT_REACHED : '库存不足，请修改库存~'
  }

  const buy = () => once('check', async () => {
    const { couponPackInfo, storeId } = settings
    if (!couponPackInfo)
      return
    leaveField()
    const obstacle = findObstacle()
    if (obstacle)
      return queueToast(obstacle)
    const { special_coupon_package_id } = couponPackInfo
    try {
      const check = await whileLoading(() => checkPackOrder({ quantity: quantity.value, special_coupon_package_id, store_id: storeId }))
      if (!check)
        return
      await keepPackCheck(check)
      page.open(pageUrl('/pages/subpackages/coupon-pack/account', { storeId }))
      onChecked()
    }
    catch (error) {
      console.error(error)
    }
  })

  return { quantity, text, leaveField, reduce, add, buy, isChecking: () => once.isBusy('check') }
}
