import type { LevelColors } from '../benefit-blocks'
import type { BenefitDetail } from '@/api/benefits'
import type { ReceivedCoupon } from '@/api/coupons'
import type { Question } from '@/components/base/ask-dialog'
import type { Numeric } from '@/utils/numeric'
import { addBenefitGoods, BenefitReceipt, shareBenefitRedPacket } from '@/api/benefits'
import { receiveCoupon } from '@/api/boost'
import { queueToast } from '@/constants/common'
import { BenefitCouponType, BenefitGroupType, BenefitType } from '@/constants/member'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useStoreInfo } from '@/hooks/place/use-store-info'
import { useCartStore } from '@/store/modules/cart'
import { navigate } from '@/store/navigate'
import { getCustomer } from '@/store/shopping-context'
import { refreshCoupons } from '@/utils/coupon-lists'
import { stillWanted } from '@/utils/late-answers'
import { isSet } from '@/utils/numeric'
import { oneAtATime } from '@/utils/one-at-a-time'
import { pageUrl } from '@/utils/page-options'
import { refusalOf, wordsFor } from '@/utils/request/failure'
import { gradientOf } from '../benefit-blocks'

/** A closed red packet: its texts, and the ids that are needed to draw a coupon when it is opened. */
export interface RedPacketOffer {
  relationId: Numeric
  groupId: Numeric
  benefitGroupType: BenefitGroupType
  name?: string
  description?: string
}

interface BenefitScreen {
  /** The level that the customer is looking at. */
  getLevel: () => { name: string, isOwn: boolean, colors: LevelColors }
  ask: (question: Question) => void
  openRedPacket: (offer: RedPacketOffer) => void
  showCoupons: (type: BenefitCouponType, coupons: ReceivedCoupon[]) => void
  reload: () => unknown
}

/** The `errno` of a refusal whose reason is shown in a dialog instead of a toast. */
const NOT_ENTITLED = '100012'

const follow = (url: string) => void navigate({ path: url, pathUrl: url })

/** Handles taps on benefits: claims coupons, shares red packets, adds gifts to the cart, or tells why it can't. */
export function useBenefitTaps({ getLevel, ask, openRedPacket, showCoupons, reload }: BenefitScreen) {
  const runAlone = oneAtATime()
  const page = usePageMoves()
  const { deliveryAddress, companyId } = useStoreInfo()

  function tap(benefit: BenefitDetail, groupId: Numeric, groupType = BenefitGroupType.LEVEL_BENEFIT) {
    if (benefit.is_receive === BenefitReceipt.CLOSED)
      return queueToast(whyClosed(benefit, groupType))
    if (benefit.is_receive === BenefitReceipt.TAKEN)
      return benefit.jump_url ? follow(benefit.jump_url) : queueToast(benefit.button_text)
    if (groupType === BenefitGroupType.PROMOTION_BENEFIT)
      return takeGift(benefit)
    if (!runAlone.isBusy('coupon'))
      use(benefit, groupId, groupType)
  }

  function whyClosed({ button_text, h6_uuid }: BenefitDetail, groupType: BenefitGroupType) {
    const { name, isOwn } = getLevel()
    if (isOwn && groupType === BenefitGroupType.BIRTHDAY_BENEFIT)
      return button_text
    if (isOwn && groupType === BenefitGroupType.PROMOTION_BENEFIT && !h6_uuid)
      return '正在筹备，敬请期待'
    return `${name}可享`
  }

  function use(benefit: BenefitDetail, groupId: Numeric, groupType: BenefitGroupType) {
    const { benefit_type, jump_url, relation_id, benefit_name, rule_name } = benefit
    if (benefit_type === BenefitType.SHARE_RED_PACKET)
      shareRedPacket(benefit, groupId)
    else if (jump_url)
      follow(jump_url)
    else if (benefit_type === BenefitType.DELIVERY_FEE_DISCOUNT)
      claim(BenefitCouponType.DELIVERY_COUPON, relation_id, groupId, groupType)
    else if (benefit_type === BenefitType.RANDOM_COUPON)
      openRedPacket({ relationId: relation_id, groupId, name: benefit_name, description: rule_name, benefitGroupType: groupType })
    else
      uni.switchTab({ url: '/pages/index/index' })
  }

  function claim(type: BenefitCouponType, relation_id: Numeric, group_id: Numeric, groupType: BenefitGroupType) {
    const failed = `${type === BenefitCouponType.RANDOM_COUPON ? '抽' : '领'}取失败，请稍后再试`
    const isSameCustomer = stillWanted(getCustomer)

    function tellFailure(failure: unknown) {
      const { errno, errmsg } = refusalOf(failure)
      if (errno === NOT_ENTITLED && typeof errmsg === 'string')
        ask({ title: '领取失败', content: errmsg, confirmTxt: '我知道了', ...dialogColors() })
      else
        queueToast(wordsFor(failure, failed))
    }

    return runAlone('coupon', async () => {
      try {
        const coupons = await receiveCoupon<ReceivedCoupon[]>({ type, city: deliveryAddress.value.city, relation_id, group_id })
        if (!isSameCustomer())
          return
        reload()
        if (Array.isArray(coupons)) {
          refreshCoupons()
          showCoupons(groupType === BenefitGroupType.BIRTHDAY_BENEFIT ? BenefitCouponType.BIRTHDAY_COUPON : type, coupons)
        }
        else {
          queueToast(failed)
        }
      }
      catch (failure) {
        console.error(failure)
        if (isSameCustomer())
          tellFailure(failure)
      }
    })
  }

  function shareRedPacket({ relation_id, is_shared }: BenefitDetail, group_id: Numeric) {
    const url = pageUrl('/pages/subpackages/member-benefits/redpacket/index', { id: String(relation_id), groupId: String(group_id) })
    if (isSet(is_shared))
      return page.open(url)
    const isHere = stillWanted(page.getAbsences)
    return runAlone('coupon', async () => {
      try {
        await shareBenefitRedPacket({ relation_id, group_id })
        if (isHere())
          page.open(url)
        reload()
      }
      catch (failure) {
        console.error(failure)
        queueToast('分享失败，请稍后再试')
      }
    })
  }

  function takeGift({ h6_uuid }: BenefitDetail) {
    if (!h6_uuid)
      return
    const isSameCustomer = stillWanted(getCustomer)
    return runAlone('gift', async () => {
      try {
        const gift = await addBenefitGoods({ city: deliveryAddress.value.city, company_id: Number(companyId.value), h6_uuid })
        reload()
        if (isSameCustomer())
          tellOfGift(gift?.name ?? '')
      }
      catch (failure) {
        console.error(failure)
      }
      // Also after a failure: if only the answer got lost, the gift is in the cart.
      useCartStore().tellChange()
    })
  }

  function tellOfGift(name: string) {
    ask({
      title: '已加入购物车',
      content: ` 您的晋升礼【${name}】已加入购物车，请到购物车结算 \n 提示：请在会员有效期内进行结算，等级变更后将无法结算 `,
      cancelTxt: '确定',
      confirmTxt: '去购物车结算',
      ...dialogColors(),
      onConfirm: () => uni.switchTab({ url: '/pages/cart/index' }),
    })
  }

  function dialogColors() {
    const { colors } = getLevel()
    return { confirmColor: gradientOf(colors), cancelColor: colors.to }
  }

  return {
    tap,
    draw: (relationId: Numeric, groupId: Numeric, groupType: BenefitGroupType) => claim(BenefitCouponType.RANDOM_COUPON, relationId, groupId, groupType),
  }
}
