import type { CouponRow } from './coupons'
import type { Member } from './members'
import type { Order } from './orders'
import { AssistantsCondition, AssistStatus, AssistUserStatus, BoostType } from '../../src/constants/assist'
import { newCoupon } from './coupons'
import { sum } from './money'

/** A coupon that the inviter gets once this many friends have helped. */
interface Reward {
  friends: number
  coupon: CouponRow
  /** The coupon is out of stock, so that nobody gets it any more. */
  isGone?: boolean
}

/** An offer of coupons. Members get them by inviting friends to help. */
export interface AssistOffer {
  id: string
  type: BoostType
  /** One or more coupons, each for more friends than the one before. The offer is named after the last one. */
  rewards: Reward[]
  condition: AssistantsCondition
  /** How much a friend has to order for their help to count, in yuan; 0 if they need no order. */
  orderAmount: number
  hours: number
  isGone?: boolean
}

/** A friend who has tried to help the inviter. */
export interface Assistant {
  friend: Pick<Member, 'name' | 'mobile' | 'avatar'>
  /** Unix seconds. */
  at: number
  isNew: boolean
  /** Why the friend could not help. */
  refusal?: string
  /** The member who helps, and who has to order if the offer asks for it. Made-up friends have none. */
  member?: Member
}

export interface Assist {
  id: number
  offer: AssistOffer
  inviter: Member
  /** Unix seconds. */
  started: number
  ends: number
  assistants: Assistant[]
  /** How many of the rewards the inviter has already got, including those that were out of stock. */
  given: number
}

const { NORMAL_USER, NEW_USER } = AssistantsCondition
const { ASSIST_FOR_COUPON, INVITE_GIFT } = BoostType

function offer(id: number, friends: number, coupon: CouponRow, more: Partial<AssistOffer> = {}): AssistOffer {
  return { id: String(id), type: ASSIST_FOR_COUPON, rewards: [{ friends, coupon }], condition: NORMAL_USER, orderAmount: 0, hours: 24, ...more }
}

export const ASSIST_OFFERS = [
  offer(8001, 2, ['鲜奶立减券', 1, 6, 0]),
  offer(8002, 3, ['生鲜满减券', 1, 15, 59], { condition: NEW_USER, orderAmount: 10.5 }),
  offer(8003, 3, ['水果满减券', 1, 10, 39], { orderAmount: 29.9, hours: 48 }),
  offer(8004, 5, ['粮油大额券', 1, 30, 99], {
    rewards: [{ friends: 1, coupon: ['零食立减券', 1, 3, 0] }, { friends: 3, coupon: ['早餐立减券', 1, 5, 0], isGone: true }, { friends: 5, coupon: ['粮油大额券', 1, 30, 99] }],
  }),
  offer(8005, 2, ['进口车厘子免单券', 1, 49.9, 49.9], { isGone: true }),
  offer(8006, 2, ['面包立减券', 1, 5, 0]),
  offer(8007, 1, ['免运费券', 2, 0, 0], { hours: 1 }),
  // Friends can help until the time is up, even after the inviter has got the last reward.
  offer(8008, 10, ['邀请有礼大额券', 1, 50, 99], {
    type: INVITE_GIFT,
    rewards: [{ friends: 1, coupon: ['邀请有礼券', 1, 8, 39] }, { friends: 3, coupon: ['邀请有礼券', 1, 20, 69] }, { friends: 10, coupon: ['邀请有礼大额券', 1, 50, 99] }],
    hours: 7 * 24,
  }),
  ...['海鲜', '火锅', '零食', '日用'].map((kind, at) => offer(8011 + at, 3 + at, [`${kind}满减券`, 1, 8 + at, 49])),
]

export const offerById = (id: unknown) => ASSIST_OFFERS.find(offer => offer.id === String(id))

const FRIENDS: Pick<Member, 'name' | 'mobile' | 'avatar'>[] = ['爱做饭的小周', '阿梅', '住在五缘湾的老李', 'Coco', '早起买菜', '鹭岛吃货'].map((name, at) => ({ name, mobile: `1390000012${at}`, avatar: '' }))
/** How often a made-up friend helps, for a developer who tries this alone, in seconds. */
const FRIEND_EVERY = 20
const HOUR = 3600

/** The first id. Those of invitations to the member programme begin at 1, those of red packets at 9001. */
const FIRST_ID = 5001

export const goalOf = ({ rewards }: AssistOffer) => rewards[rewards.length - 1].friends

/** Finds the paid order that completes a friend's help: large enough, and made after the help but before `ends`. */
function orderOf({ offer, ends }: Assist, { member, at }: Assistant): Order | undefined {
  return member?.orders.find(({ created, paid, canceled, lines }) =>
    paid && !canceled && created >= at && created <= ends && sum(lines, ({ full, promotionOff, pointsOff, couponOff }) => full - promotionOff - pointsOff - couponOff) >= offer.orderAmount * 100)
}

export function createAssists([first, second, third]: Member[], now: number) {
  const all: Assist[] = []

  function start(inviter: Member, offer: AssistOffer, started: number) {
    const assist: Assist = { id: FIRST_ID + all.length, offer, inviter, started, ends: started + offer.hours * HOUR, assistants: [], given: 0 }
    all.push(assist)
    return assist
  }

  /** Returns the friends whose help counts. If the offer requires an order, a member must have finished one. */
  const helpersOf = (assist: Assist) => assist.assistants.filter(assistant =>
    !assistant.refusal && (!assistant.member || !assist.offer.orderAmount || orderOf(assist, assistant)?.isFinished))

  function statusOf(assist: Assist, now: number) {
    const hasAll = helpersOf(assist).length >= goalOf(assist.offer)
    if (hasAll && assist.offer.type === ASSIST_FOR_COUPON)
      return AssistStatus.SUCCESS
    if (assist.ends > now)
      return AssistStatus.Assisting
    return hasAll ? AssistStatus.SUCCESS : AssistStatus.FAILED
  }

  const reachedOf = (assist: Assist) => assist.offer.rewards.filter(({ friends }) => friends <= helpersOf(assist).length)

  /** Gives the inviter the rewards for which enough friends have helped by now. */
  function reward(assist: Assist) {
    const reached = reachedOf(assist)
    assist.inviter.coupons.push(...reached.slice(assist.given).filter(({ isGone }) => !isGone).map(({ coupon }) => newCoupon(coupon, 7)))
    assist.given = reached.length
  }

  function seed(inviter: Member, offerId: string, hoursAgo: number, friends = 0) {
    const assist = start(inviter, offerById(offerId)!, now - hoursAgo * HOUR)
    assist.assistants = FRIENDS.slice(0, friends).map((friend, at) => ({ friend, at: assist.started + at * 600, isNew: at % 2 === 0 }))
    assist.given = reachedOf(assist).length
    return assist
  }

  // The third member's invitations: one in each state, one with several rewards, and an `INVITE_GIFT`.
  seed(third, '8003', 5, 1).assistants.push({ friend: second, at: now - HOUR, isNew: false, refusal: '已为他人助力' })
  seed(third, '8001', 20, 2)
  seed(third, '8006', 50, 1)
  seed(third, '8004', 2, 3)
  seed(third, '8008', 24, 2)
  // Invitations to open as a friend: for everybody, for new customers only, one that is over, and an `INVITE_GIFT`.
  seed(second, '8001', 1)
  seed(second, '8002', 1)
  seed(second, '8007', 2)
  seed(first, '8008', 1)
  /** How many invitations are seeded. Made-up friends help only with later ones, so that these keep their state. */
  const seeded = all.length

  return {
    byId: (id: unknown) => all.find(assist => assist.id === Number(id)),
    of: (inviter: Member) => all.filter(assist => assist.inviter === inviter).reverse(),
    start,
    statusOf,
    helpersOf,

    /** Returns whether a friend can help or has helped, and the progress of their order if the offer needs one. */
    friendOf(assist: Assist, friend: Member, now: number) {
      const own = assist.assistants.find(({ member }) => member === friend)
      const isOpen = statusOf(assist, now) === AssistStatus.Assisting
      if (own) {
        const order = orderOf(assist, own)
        if (!assist.offer.orderAmount || order?.isFinished)
          return { status: AssistStatus.SUCCESS, progress: assist.offer.orderAmount ? AssistUserStatus.ORDERED_FINISHED : AssistUserStatus.ACTIVITY_ASSIST_COMPLETED }
        if (order)
          return { status: AssistStatus.Assisting, progress: AssistUserStatus.ORDERED_UNFINISHED }
        return isOpen
          ? { status: AssistStatus.Assisting, progress: AssistUserStatus.ASSISTING_NEED_ORDER }
          : { status: AssistStatus.FAILED, progress: AssistUserStatus.ACTIVITY_EXPIRED }
      }
      if (isOpen && assist.offer.condition === NEW_USER && friend.orders.length)
        return { status: AssistStatus.FAILED, progress: AssistUserStatus.NO_CONDITION }
      return { status: AssistStatus.UNASSISTED, progress: AssistUserStatus.NO_CONDITION, mayHelp: isOpen && friend !== assist.inviter }
    },

    help(assist: Assist, member: Member, at: number) {
      assist.assistants.push({ friend: member, member, at, isNew: !member.orders.length })
      reward(assist)
    },

    /** Adds the made-up friends who have helped by now, and gives all inviters their rewards. */
    keepUp(now: number) {
      for (const assist of all.slice(seeded)) {
        const until = Math.min(now, assist.ends)
        FRIENDS.forEach((friend, place) => {
          const at = assist.started + (place + 1) * FRIEND_EVERY
          if (at <= until && !assist.assistants.some(one => one.friend === friend) && statusOf(assist, now) === AssistStatus.Assisting)
            assist.assistants.push({ friend, at, isNew: place % 2 === 0 })
        })
      }
      all.forEach(reward)
    },
  }
}
