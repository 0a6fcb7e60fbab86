import type { PointsItem } from '@/api/points-shop'
import type { Question } from '@/components/base/ask-dialog'
import { cancelScoreActivityExchange, exchangeScoreActivity, PointsExchangeType } from '@/api/points-shop'
import { queueToast } from '@/constants/common'
import { useAddressStore } from '@/store/modules/address'
import { useCartStore } from '@/store/modules/cart'
import { useStoreStore } from '@/store/modules/store'
import { changePoints, describePointsItem, sendExchange } from '@/store/points'
import { refreshCoupons } from '@/utils/coupon-lists'
import { openPage } from '@/utils/navigation'
import { toNumber } from '@/utils/numeric'
import { oneAtATime } from '@/utils/one-at-a-time'
import { isRefusal, refusalOf, wordsFor } from '@/utils/request/failure'

const { GOODS, COUPON, CODE } = PointsExchangeType

/** `errno` of a refusal: the member's level is too low. */
const LEVEL_TOO_LOW = '260518'
const ENERGY_PAGE = '/pages/subpackages/member-benefits/energy-value/index'

interface Rules {
  /** Whether a toast has to say that there is no stock. Elsewhere, the goods card shows it. */
  checksStock?: boolean
  /** Returns the question before an exchange for goods. `cash` says what the customer has to pay besides the points. */
  askForGoods: (points: string, cash: string) => string
  /** Whether the question before an exchange for a code is in the dialog's title. */
  asksInTitle?: boolean
  countField: 'user_num' | 'exchange_num'
  /** Who says why the services refused: the request client (`clientTells`), this hook (`refusal`) or both. */
  clientTells?: boolean
  refusal?: 'toast' | 'dialog'
}

const takeAway = (points: string, cash: string) => `兑换后将扣除${points}积分${cash}确认兑换吗?`

/** The places where the customer can exchange points, and how they differ. */
const PLACES = {
  /** The points shop with a card for each member level. */
  levels: { askForGoods: takeAway, countField: 'user_num', refusal: 'toast' },
  /** The points shop of cities without levels. */
  shop: { askForGoods: takeAway, countField: 'user_num', refusal: 'toast', clientTells: true, checksStock: true, asksInTitle: true },
  /** The list of what the member has exchanged. */
  exchanged: { askForGoods: (points, cash) => `确认使用${points}积分${cash}兑换吗?`, countField: 'exchange_num', clientTells: true, checksStock: true },
  /** The page of one goods. */
  detail: { askForGoods: (points, cash) => takeAway(points, `，${cash}`), countField: 'user_num', clientTells: true, checksStock: true, asksInTitle: true },
  /** The strip in the benefit centre. */
  benefits: { askForGoods: takeAway, countField: 'user_num', refusal: 'dialog' },
} satisfies Record<string, Rules>

const SUCCESS = {
  [GOODS]: '兑换成功，请到购物车结算',
  [COUPON]: '兑换成功，请到【我的优惠券】查看',
  [CODE]: '兑换成功',
}

interface ExchangeScreen<Item> {
  /** From `useAsk()`, or in the page itself from `provideAsk()`. */
  ask: (question: Question) => void
  /** Called when the member has one piece more or less. The page has to count it, and to load what else has changed. */
  onChange: (item: Item, change: 1 | -1, type: PointsExchangeType) => void
  getColors?: () => Pick<Question, 'confirmColor' | 'cancelColor'>
}

/** Exchanges points for goods, coupons and codes, and gives goods back. The customer has to confirm each first. */
export function usePointsExchange<Item extends PointsItem>(place: keyof typeof PLACES, { ask, onChange, getColors }: ExchangeScreen<Item>) {
  const rules: Rules = PLACES[place]
  const runAlone = oneAtATime()

  const askAbout = (content: string, onConfirm: () => void, title = '提示', confirmTxt = '确认') =>
    ask({ title, content, cancelTxt: '取消', confirmTxt, ...getColors?.(), onConfirm })

  const countOf = (item: Item) => toNumber(item[rules.countField])

  function exchange(item: Item, type = GOODS) {
    if (rules.checksStock && toNumber(item.is_lack))
      return queueToast('库存不足，无法兑换~')
    if (runAlone.isBusy('exchange'))
      return queueToast('兑换中，请稍等...')
    const { title, content } = compose(item, type)
    askAbout(content, () => void runAlone('exchange', () => take(item, type)), title)
  }

  function compose({ score_num, other_price }: Item, type: PointsExchangeType) {
    if (type === COUPON)
      return { content: '优惠券兑换成功后，将不可进行退回，是否确认兑换?' }
    if (type === CODE) {
      return rules.asksInTitle
        ? { title: `确认使用${score_num}积分兑换吗？`, content: '兑换成功后，不可进行取消兑换，是否确认兑换?' }
        : { content: `兑换成功后，不可进行取消兑换，是否确认使用${score_num}积分兑换吗？` }
    }
    const cash = toNumber(other_price) > 0 ? `同时需在结算时支付¥${other_price}，` : ''
    return { content: rules.askForGoods(String(score_num), cash) }
  }

  async function take(item: Item, type: PointsExchangeType) {
    const city = useAddressStore().deliveryAddress.city || ''
    const held = countOf(item)
    if (!await send(() => exchangeScoreActivity({ ...describePointsItem(item.items_id), city }, Boolean(rules.clientTells)), tellRefusal))
      return
    changePoints(-toNumber(item.score_num))
    if (type === GOODS)
      countInCart(held ? 0 : 1)
    if (type === COUPON)
      refreshCoupons()
    queueToast(SUCCESS[type])
    onChange(item, 1, type)
  }

  /** Only goods can be given back, one piece at a time. */
  function cancel(item: Item) {
    if (runAlone.isBusy('cancel'))
      return queueToast('取消中，请稍等...')
    askAbout('积分商品库存有限，确认取消兑换吗?', () => void runAlone('cancel', () => giveBack(item)))
  }

  async function giveBack(item: Item) {
    const held = countOf(item)
    if (held < 1 || !await send(() => cancelScoreActivityExchange({ ...describePointsItem(item.items_id), quantity: 1 })))
      return
    changePoints(toNumber(item.score_num))
    countInCart(held === 1 ? -1 : 0)
    queueToast('已取消兑换，积分已退回')
    onChange(item, -1, GOODS)
  }

  async function send(call: () => Promise<unknown>, onRefusal?: (failure: unknown) => void) {
    return Boolean(useStoreStore().storeId) && sendExchange(call, (failure) => {
      if (!isRefusal(failure))
        useCartStore().tellChange()
      onRefusal?.(failure)
    })
  }

  function tellRefusal(failure: unknown) {
    const { errno, errmsg } = refusalOf(failure)
    const words = rules.clientTells ? errmsg : wordsFor(failure)
    if (!rules.refusal || !words)
      return
    if (errno === LEVEL_TOO_LOW && !rules.clientTells)
      askAbout(words, () => void openPage(ENERGY_PAGE), '无法兑换', '去升级')
    else if (rules.refusal === 'dialog')
      ask({ title: '无法兑换', content: words, confirmTxt: '知道了', ...getColors?.() })
    else
      queueToast(words)
  }

  return { exchange, cancel }
}

/** Updates the cart's badge at once, then loads the right number: goods also bought for money count only once. */
function countInCart(change: number) {
  const cart = useCartStore()
  cart.updateCartNum(change)
  cart.fetchCartNum()
}
