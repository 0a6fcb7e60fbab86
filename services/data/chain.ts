import { createAssists } from './assists'
import { createCardPack } from './card-pack'
import { looseCards } from './cards'
import { createCouponCentre } from './coupon-centre'
import { createCouponCodes } from './coupon-codes'
import { createCouponGifts } from './coupon-gifts'
import { createEvaluations } from './evaluations'
import { createGoods } from './goods'
import { createInvitations } from './invitations'
import { seedInvoices } from './invoice-seeds'
import { createInvoices } from './invoices'
import { createMachines } from './machines'
import { createMembers } from './members'
import { unboundPurchases } from './order-seeds'
import { secondsOf } from './orders'
import { createPayments } from './payments'
import { createRankings } from './rankings'
import { createRedPackets } from './red-packets'
import { createReviews } from './reviews'
import { createSessions } from './sessions'
import { createSms } from './sms'
import { createStores } from './stores'
import { createTopics } from './topics'
import { createUploads } from './uploads'

/** The whole state of the chain: seeded at each start, kept in memory. */
export function createChain(log: (line: string) => void) {
  const clock = { now: () => new Date() }
  const goods = createGoods()
  const stores = createStores(() => clock.now())
  const members = createMembers(clock.now(), goods.byName)
  const invoices = createInvoices(clock.now())
  seedInvoices(invoices, members.all, stores, clock.now())
  return {
    log,
    /** The stores' clock; a test may set it. */
    clock,
    members,
    invitations: createInvitations(members.all),
    /** Invitations with which members ask friends to help them get coupons. */
    assists: createAssists(members.all, secondsOf(clock.now())),
    redPackets: createRedPackets(members.all, secondsOf(clock.now())),
    couponCentre: createCouponCentre(clock.now()),
    couponCodes: createCouponCodes(log),
    /** Coupons that members have offered to friends. */
    couponGifts: createCouponGifts(members.all, clock.now()),
    sessions: createSessions(),
    sms: createSms(log),
    stores,
    reviews: createReviews(stores.all),
    evaluations: createEvaluations(clock.now()),
    goods,
    topics: createTopics(goods.all),
    rankings: createRankings(goods.all),
    machines: createMachines(),
    payments: createPayments(),
    invoices,
    /** Purchases at a till that no member has added to their orders yet. */
    purchases: unboundPurchases(clock.now(), goods.byName),
    uploads: createUploads(),
    /** Cards that no member has bound to their account yet. */
    looseCards: looseCards(log),
    cardPack: createCardPack(members.all, clock.now()),
    /** The newest version of the app. */
    appVersion: { version_code: 100, version_name: '1.0.0', description: '', force_update_code: 0, interval_days: 7 },
    /** Whether the app is to report what its users do. */
    isTrackingOn: true,
    /** What the tracking service received, in order. */
    trackedEvents: [] as Record<string, unknown>[],
    /** What the error-reporting service received: the envelopes as text. */
    errorReports: [] as string[],
  }
}

export type Chain = ReturnType<typeof createChain>
