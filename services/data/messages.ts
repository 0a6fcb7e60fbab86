export enum MessageKind {
  Orders = 1,
  Account = 2,
  Offers = 3,
  System = 4,
  Service = 5,
}

/** What a tap on a message does. */
export enum MessageJump {
  OpensMessage = '1',
  OpensPage = '2',
  DoesNothing = '3',
}

export interface Message {
  id: number
  title: string
  summary: string
  /** Unix seconds. */
  at: number
  jump: MessageJump
  /** The page or app link that a tap opens; if missing, the home page. */
  url?: string
  /** The whole message as HTML; if missing, the summary is shown instead. */
  text?: string
}

/** A member's messages by kind, the newest first, and the kinds with unread messages. */
export interface Mailbox {
  messages: Record<MessageKind, Message[]>
  unread: Set<MessageKind>
}

interface Addressee { mailbox: Mailbox }

export function newMailbox(): Mailbox {
  return {
    messages: { [MessageKind.Orders]: [], [MessageKind.Account]: [], [MessageKind.Offers]: [], [MessageKind.System]: [], [MessageKind.Service]: [] },
    unread: new Set(),
  }
}

const FIRST_ID = 5001

export function tellMember({ mailbox }: Addressee, kind: MessageKind, message: Omit<Message, 'id'>) {
  const id = FIRST_ID + Object.values(mailbox.messages).flat().length
  mailbox.messages[kind].unshift({ id, ...message })
  mailbox.unread.add(kind)
}

const DAY = 86_400
const { OpensMessage, OpensPage, DoesNothing } = MessageJump

/** Messages about offers. A member gets one a week, in turn. */
const OFFERS: [title: string, summary: string, url?: string][] = [
  ['周末鲜果专场', '当季水果第二件半价，周日晚十点结束。', 'qzk://app/store'],
  ['您有新的优惠券', '领券中心上新了，先到先得。', '/pages/subpackages/coupon-center/index'],
  ['积分换好物', '本周积分商城新增12款商品。', '/pages/subpackages/credit-shop/index'],
  ['晚市特惠开始啦', '每晚八点后，熟食与面包低至七折。'],
]

function tellOfOffers(member: Addressee, now: number, weeks: number) {
  for (let week = weeks; week > 0; week--) {
    const [title, summary, url] = OFFERS[week % OFFERS.length]
    tellMember(member, MessageKind.Offers, { title, summary, at: now - week * 7 * DAY, jump: OpensPage, url })
  }
}

export function seedMessages([first, , third]: Addressee[], now: number) {
  tellMember(first, MessageKind.Orders, { title: '订单已送达', summary: '感谢您的信任，欢迎对本次购物作出评价。', at: now - DAY, jump: OpensPage, url: '/pages/subpackages/order/order-list' })

  tellOfOffers(third, now, 24)
  tellMember(third, MessageKind.Orders, { title: '订单配送中', summary: '骑手已取货，预计30分钟内送达，请保持电话畅通。', at: now - 2 * DAY, jump: DoesNothing })
  tellMember(third, MessageKind.Orders, { title: '退款已到账', summary: '退款已按原支付方式退回，请留意账户变动。', at: now - DAY, jump: OpensPage, url: '/pages/subpackages/after-sales-service/index' })
  tellMember(third, MessageKind.System, {
    title: '春节期间营业时间调整',
    summary: '除夕各门店提前至17:00打烊，初一起照常营业。',
    text: '<p>尊敬的顾客：</p><p>除夕当天，各门店营业至 <strong>17:00</strong>，线上订单16:00截止；初一起照常营业。</p><p>提前备好年货，祝您新春愉快！</p>',
    at: now - 5 * DAY,
    jump: OpensMessage,
  })
  third.mailbox.unread.delete(MessageKind.System)
}
