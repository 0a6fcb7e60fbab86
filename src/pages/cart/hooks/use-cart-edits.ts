import type { Ref } from 'vue'
import type { SettleNoticesHandle } from '../components/notices'
import type { CartLine } from '@/api/cart-data'
import type { AskDialogHandle, Question } from '@/components/base/ask-dialog'
import { queueToast } from '@/constants/common'
import { CartType, GoodsSourceType, PromotionTempType } from '@/constants/goods'
import { useGoodsCollection } from '@/hooks/goods/use-goods-collection'
import { useHandleGoods } from '@/hooks/goods/use-handle-goods'
import { billsOf, propertyIdsOf } from '@/store/cart/lines'
import { useCartHandler } from '@/store/modules/cart-handler'
import { useUserStore } from '@/store/modules/user'
import { isSameId, isSet, toNumber } from '@/utils/numeric'

interface EditScreen {
  dialog: Ref<AskDialogHandle | undefined>
  notices: Ref<SettleNoticesHandle | undefined>
  cancelRedemptionPop: Ref<{ open: (line: CartLine) => void } | undefined>
  closeAmountDetail: () => void
  scrollToAnchor: (id: string) => void
  closeSwipes: () => void
  login: () => void
  /** Settles the selected goods again. */
  settle: () => void
}

/** Promotions that add gifts, which are deleted together with their goods. */
const WITH_GIFTS = [
  PromotionTempType.SINGLE_REWARD,
  PromotionTempType.BUNDLE_REWARD,
  PromotionTempType.CONDITIONAL_REWARD,
  PromotionTempType.STOREWIDE_REWARD,
]

/** Changes the cart's lines as the customer wishes, and asks them first where necessary. */
export function useCartEdits(screen: EditScreen) {
  const handler = useCartHandler()
  const user = useUserStore()
  const { addToCart } = useHandleGoods()
  const { toggleCollection } = useGoodsCollection()

  const ask = (question: Question) => screen.dialog.value?.ask(question)

  /**
   * Selects lines, or unselects them if `isSelected` says that they are selected. Without `cartIds`, this is about the
   * whole cart. An empty list changes nothing.
   */
  async function handleSelect(isSelected: number, cartIds?: string[]) {
    const { hour, book, nationwide } = handler.cartData ?? {}
    const ids = cartIds?.filter(Boolean)
    if ((!hour?.bill.length && !book?.length && !nationwide) || (ids && !ids.length))
      return
    screen.closeAmountDetail()
    const answer = await handler.selectGoods(isSelected, ids)
    const { message, tips_quantity_list: quantities, tips_express_list: outOfRange } = answer ?? {}
    if (message)
      queueToast(message)
    else if (quantities?.length)
      screen.notices.value?.showChanges({ prices: [], quantities, goOn: screen.settle })
    else if (outOfRange?.length)
      screen.notices.value?.showOutOfRange(outOfRange)
  }

  /** Deletes a line with its gifts. Asks the customer first, unless `how` is "direct". */
  function handleDelete(line: CartLine, how?: 'direct') {
    const ids = [line.cart_id, ...giftsOf(line).map(({ cart_id }) => cart_id)].filter(Boolean)
    if (!ids.length)
      return
    const remove = () => handler.deleteGoods(ids, [line.goods_id], line.business_type)
    if (how === 'direct')
      remove()
    else
      askToDelete('确认删除选中的商品吗？', remove)
  }

  function giftsOf({ temp_type, bill_id }: CartLine) {
    if (!handler.cartData || !WITH_GIFTS.includes(toNumber(temp_type)))
      return []
    return billsOf(handler.cartData).find(bill => isSameId(bill.bill_id, bill_id))?.free_sale ?? []
  }

  function clearInvalid() {
    const lines = (handler.cartData?.lack_list ?? []).filter(({ cart_id, source_type, is_deleted }) =>
      cart_id && (source_type !== GoodsSourceType.BENEFIT || isSet(is_deleted)))
    if (!lines.length) {
      queueToast('会员权益商品暂不支持清除')
      return
    }
    askToDelete('确认删除全部失效的商品吗？', () =>
      handler.deleteGoods(lines.map(({ cart_id }) => cart_id), lines.map(({ goods_id }) => goods_id)))
  }

  function clearAll() {
    screen.closeAmountDetail()
    askToDelete('确认删除全部商品吗？', async () => {
      await handler.deleteGoods([])
      screen.scrollToAnchor('cartTop')
    })
  }

  function askToDelete(content: string, onConfirm: () => void) {
    ask({ title: '提示', content, cancelTxt: '再想想', confirmTxt: '确认', onConfirm })
  }

  async function handleCollect(line: CartLine) {
    if (!user.isMember)
      return screen.login()
    const state = await toggleCollection(line, isSet(line.is_collection))
    if (!state)
      return
    handler.updateCartGoodsLocalInfo(line.goods_id, line.business_type, state)
    screen.closeSwipes()
  }

  function redeem(line: CartLine) {
    const { score_num, promotion_price } = line
    const content = toNumber(promotion_price) > 0
      ? `兑换后将扣除${score_num}积分，同时需在结算时支付¥${promotion_price}，确认兑换吗？`
      : `确认使用${score_num}积分兑换吗？`
    ask({ title: '提示', content, cancelTxt: '取消', confirmTxt: '确认', onConfirm: () => handler.handleExchange(line) })
  }

  /**
   * Cancels goods that were bought with points: one piece, or all pieces if the goods has changed. If the goods is no
   * longer available, the customer chooses how many.
   */
  function cancelRedemption(line: CartLine) {
    const isChanged = isSet(line.is_disable_property)
    if (line.label_tips && !isChanged)
      return screen.cancelRedemptionPop.value?.open(line)
    const quantity = isChanged ? line.cart_num : 1
    askToDelete('积分商品库存有限，确认取消兑换吗？', () =>
      handler.cancelExchange(line.bill_id, quantity, quantity * toNumber(line.score_num)))
  }

  /** Says that a limit is reached. Without `text`, it is the one for tasting: more can be bought at the usual price. */
  function tellOverLimit(line: CartLine, text?: string) {
    if (text)
      return ask({ title: '温馨提示', content: text, confirmTxt: '我知道了' })
    ask({
      title: '温馨提示',
      content: `当前商品已达测评上限（每款限${line.try_quantity}份），是否按普通商品继续加购？`,
      cancelTxt: '取消',
      confirmTxt: '继续加购',
      onConfirm: () => {
        addToCart(line, { property_value_id_list: propertyIdsOf(line), type: CartType.REGULAR })
          .catch(console.error)
      },
    })
  }

  return { handleSelect, handleDelete, clearInvalid, clearAll, handleCollect, redeem, cancelRedemption, tellOverLimit }
}
