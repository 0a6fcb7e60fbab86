import type { ElectronicCardGiftRecord, ElectronicCardPackItem, ElectronicCardShareInfo } from '../../src/api/gift-cards'
import type { CallContext, Calls } from '../core'
import type { CardGift, PackCard } from '../data/card-pack'
import type { PageFields } from '../records'
import { GiftStatus } from '../../src/constants/order'
import { Refusal } from '../core'
import { canBeGiven, giftStatus, isUsed } from '../data/card-pack'
import { isoDay, isoMinute } from '../data/days'
import { pageOf } from '../records'
import { cardPicture } from './records'

/** The gift cards that a member has, and those offered to friends. */
export const cardPackCalls: Calls = {
  'api/card/list': listCards,
  'api/card/send': sendCard,
  'api/card/withdraw': withdrawGift,
  'api/card/sharePage': showGift,
  'api/card/receive': receiveCard,
}

enum Tab {
  Bought = '1',
  Received = '2',
  Given = '4',
}

const isExpired = ({ card }: PackCard, now: Date) => card.expire < isoDay(now)

/** The filters of the list, by `notBoundTab`. Any other number shows all cards. */
const FILTERS: Record<number, (pack: PackCard, now: Date) => boolean> = {
  2: isExpired,
  3: ({ card }) => card.isHandedBack,
  5: canBeGiven,
  6: isUsed,
}

interface ListFields extends PageFields { status: string, notBoundTab: number }

function listCards({ status, notBoundTab, ...page }: ListFields, context: CallContext) {
  const { chain, requireMember } = context
  const member = requireMember()
  const now = chain.clock.now()
  if (String(status) === Tab.Given)
    return pageOf(chain.cardPack.gifts.filter(({ giver }) => giver === member).reverse(), page).map(gift => giftRecord(gift, context))
  const cards = chain.cardPack.cards
    .filter(pack => pack.owner === member && pack.isReceived === (String(status) === Tab.Received) && !chain.cardPack.openGiftOf(pack, now))
    .filter(pack => FILTERS[notBoundTab]?.(pack, now) ?? true)
  return pageOf(cards.reverse(), page).map(pack => packRecord(pack, context))
}

function packRecord(pack: PackCard, context: CallContext): ElectronicCardPackItem {
  const { card_id, goods, card } = pack
  const now = context.chain.clock.now()
  const picture = cardPicture(context, goods.goods_id)
  return {
    card_id,
    bind_id: card.bind_id,
    card_name: goods.name,
    card_bag_image: picture,
    pic_url: picture,
    pic_url_share: picture,
    company_id: goods.company_id,
    card_voucher: { once: card.isForOneOrder ? 1 : 0, expire: card.expire },
    expired_status: isExpired(pack, now) ? 1 : 0,
    cancel_card_status: card.isHandedBack ? 1 : 0,
    is_promotion_gift: card.isGift ? 1 : 0,
    send_status_btn: canBeGiven(pack, now) ? 1 : 0,
  }
}

function giftRecord(gift: CardGift, context: CallContext): ElectronicCardGiftRecord {
  const { pack, at, until, taker } = gift
  const status = giftStatus(gift, context.chain.clock.now())
  return {
    card_id: pack.card_id,
    card_name: pack.goods.name,
    pic_url: cardPicture(context, pack.goods.goods_id),
    gift_status: status,
    gift_time_format: isoMinute(new Date(at * 1000)),
    gift_limit_time_format: isoMinute(new Date(until * 1000)),
    get_nickname: taker?.name ?? '',
    withdraw_status_btn: status === GiftStatus.UNCLAIMED ? 1 : 0,
  }
}

function ownCard(card_id: unknown, { chain, requireMember }: CallContext) {
  const member = requireMember()
  const pack = chain.cardPack.cards.find(one => one.card_id === String(card_id) && one.owner === member)
  if (!pack)
    throw new Refusal('礼卡不存在')
  return pack
}

/** Offers a card to a friend. Returns the token for the friend's link, which stays the same while the gift is open. */
function sendCard({ card_id, blessings }: { card_id: string, blessings: string }, context: CallContext) {
  const { chain, requireMember } = context
  const now = chain.clock.now()
  const pack = ownCard(card_id, context)
  if (!chain.cardPack.openGiftOf(pack, now) && !canBeGiven(pack, now))
    throw new Refusal('该礼卡暂不能赠送')
  const { token, at, until } = chain.cardPack.offer(pack, [...blessings].slice(0, 50).join(''), now)
  const query = new URLSearchParams({ original_uid: requireMember().uid, card_id: pack.card_id, gift_limit_time: String(until), gift_time: String(at), send_token: token })
  chain.log(`A friend takes the gift card at /#/pages/subpackages/electronic-card/received-card?${query}`)
  return token
}

function withdrawGift({ card_id }: { card_id: string }, context: CallContext) {
  const { cardPack, clock } = context.chain
  const gift = cardPack.openGiftOf(ownCard(card_id, context), clock.now())
  if (!gift)
    throw new Refusal('礼卡已被领取或已退回')
  cardPack.withdraw(gift)
}

interface GiftFields { original_uid: string, card_id: string, gift_time?: string }

/** Why the viewer can't take a gift, as a code and a message; both are empty if they can. */
function obstacleOf(gift: CardGift, { chain, member }: CallContext): [code: string, message: string] {
  switch (giftStatus(gift, chain.clock.now())) {
    case GiftStatus.CLAIMED: return ['1', gift.taker === member ? '您已领取该礼卡' : '礼卡已被领取']
    case GiftStatus.RETURNED: return ['2', '礼卡超时未领取，已退回好友卡包']
    case GiftStatus.WITHDRAWN: return ['4', '好友已撤回该礼卡']
    default: return gift.giver === member ? ['3', '这是您送出的礼卡，等待好友领取'] : ['', '']
  }
}

function showGift({ original_uid, card_id, gift_time }: GiftFields, context: CallContext): ElectronicCardShareInfo {
  context.requireMember()
  const gifts = context.chain.cardPack.gifts.filter(({ giver, pack }) => giver.uid === original_uid && pack.card_id === String(card_id))
  const gift = gifts.find(({ at }) => at === Number(gift_time)) ?? gifts.at(-1)
  if (!gift)
    throw new Refusal('礼卡不存在')
  const { giver, blessings, pack } = gift
  const [error_code, error_msg] = obstacleOf(gift, context)
  return {
    avatar: giver.avatar,
    gift_nickname: giver.name,
    blessings,
    card_url: cardPicture(context, pack.goods.goods_id),
    card_name: pack.goods.name,
    error_data: { error_code, error_msg },
  }
}

function receiveCard({ original_uid, send_token }: { original_uid: string, send_token: string }, context: CallContext) {
  const { cardPack } = context.chain
  const member = context.requireMember()
  const gift = cardPack.gifts.find(({ token, giver }) => token === send_token && giver.uid === original_uid)
  if (!gift)
    throw new Refusal('礼卡不存在')
  const [code, message] = obstacleOf(gift, context)
  if (code)
    throw new Refusal(message)
  cardPack.claim(gift, member)
}
