/*
 * Joins the call tables of the store's modules into the single table `storeCalls`, from a call's
 * path to the function that answers it. The modules own their paths and functions; nothing is
 * answered here. A module's calls are reachable through this table only if it is both imported and
 * spread below. Some tables are themselves joined from smaller ones, as `invoiceCalls` is with the
 * calls for invoice titles.
 */
import type { Calls } from '../core'
import { addressCalls } from './addresses'
import { appendOrderCalls } from './append-order'
import { assistCalls } from './assists'
import { benefitCalls } from './benefits'
import { cardCalls } from './cards'
import { cartCalls } from './cart'
import { categoryCalls } from './categories'
import { cookbookCalls } from './cookbook'
import { couponCentreCalls } from './coupon-centre'
import { couponPackCalls } from './coupon-packs'
import { couponCalls } from './coupons'
import { energyCalls } from './energy'
import { evaluationCalls } from './evaluations'
import { feedbackCalls } from './feedback'
import { gameCalls } from './game'
import { goodsCalls } from './goods'
import { helpCalls } from './help'
import { homeCalls } from './home'
import { topicCalls } from './home-topics'
import { invitationCalls } from './invitations'
import { invoiceCalls } from './invoices'
import { memberCentreCalls } from './member-centre'
import { memberPayCalls } from './member-pay'
import { memberTabCalls } from './member-tab'
import { offerCalls } from './offers'
import { orderCalls } from './orders'
import { paymentCalls } from './payments'
import { placeCalls } from './places'
import { pointsDetailCalls } from './points-detail'
import { pointsShopCalls } from './points-shop'
import { programmeCalls } from './programme'
import { promotionCalls } from './promotions'
import { qualityShowCalls } from './quality-show'
import { questionnaireCalls } from './questionnaires'
import { rankingCalls } from './rankings'
import { redPacketCalls } from './red-packets'
import { reviewCalls } from './reviews'
import { sceneGuideCalls } from './scene-guide'
import { searchCalls } from './search'
import { startCalls } from './start'
import { storeSuggestionCalls } from './store-suggestions'
import { storeVisitCalls } from './store-visit'
import { storesCalls } from './stores'
import { tasteFreshCalls } from './taste-fresh'
import { tasteTestCalls } from './taste-tests'
import { specialTopicCalls } from './topics'
import { wishCalls } from './wishes'

/**
 * Paths have to be unique across all modules: if two tables hold the same one, the later spread
 * replaces the earlier without an error. As long as they are unique, the order of the lines
 * doesn't matter. The path doesn't tell which module answers it: `api/order/indexorder` and
 * `api/user/birthday` both belong to `homeCalls`. Note also that `topicCalls` holds the home's
 * tabs, while the calls from `./topics` are `specialTopicCalls`.
 */
export const storeCalls: Calls = {
  ...startCalls,
  ...storesCalls,
  ...storeVisitCalls,
  ...storeSuggestionCalls,
  ...addressCalls,
  ...placeCalls,
  ...goodsCalls,
  ...categoryCalls,
  ...cookbookCalls,
  ...cartCalls,
  ...orderCalls,
  ...invoiceCalls,
  ...wishCalls,
  ...tasteTestCalls,
  ...rankingCalls,
  ...reviewCalls,
  ...evaluationCalls,
  ...sceneGuideCalls,
  ...searchCalls,
  ...appendOrderCalls,
  ...offerCalls,
  ...homeCalls,
  ...topicCalls,
  ...specialTopicCalls,
  ...tasteFreshCalls,
  ...gameCalls,
  ...memberCentreCalls,
  ...benefitCalls,
  ...promotionCalls,
  ...questionnaireCalls,
  ...qualityShowCalls,
  ...invitationCalls,
  ...assistCalls,
  ...redPacketCalls,
  ...energyCalls,
  ...programmeCalls,
  ...memberPayCalls,
  ...memberTabCalls,
  ...paymentCalls,
  ...pointsShopCalls,
  ...pointsDetailCalls,
  ...cardCalls,
  ...couponCalls,
  ...couponCentreCalls,
  ...couponPackCalls,
  ...feedbackCalls,
  ...helpCalls,
}
