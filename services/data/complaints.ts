import type { ComplaintSubmission } from '../../src/api/feedback'
import type { Mailbox } from './messages'
import { escapeMarkup } from '../markup'
import { MessageJump, MessageKind, tellMember } from './messages'

export interface Complaint extends ComplaintSubmission {
  /** Unix seconds. */
  at: number
  answer?: string
}

/** How long the customer service needs to answer a complaint, in seconds. */
const ANSWER_TIME = 120

/** What the customer can ask for, with its number in the complaint form (`appeal_type`). */
export const WANTS = { refund: '1', exchange: '2', call: '3', improvement: '4' }

const ANSWERS: Record<string, string> = {
  [WANTS.refund]: '您好，非常抱歉给您带来不便。我们已核实情况，退款将在1至3个工作日内原路退回。',
  [WANTS.exchange]: '您好，非常抱歉给您带来不便。您可以带上商品到原门店换货，门店已收到我们的通知。',
  [WANTS.call]: '您好，我们的同事会在今天内给您来电，请保持电话畅通。',
  [WANTS.improvement]: '您好，感谢您的建议，已转给相关同事改进。',
}

/** Answers the complaints that have waited long enough, and sends each customer a message. */
export function answerComplaints(members: { complaints: Complaint[], mailbox: Mailbox }[], now: number) {
  for (const member of members) {
    for (const complaint of member.complaints.filter(({ answer, at }) => !answer && at + ANSWER_TIME <= now)) {
      complaint.answer = ANSWERS[complaint.appeal_type]
      tellMember(member, MessageKind.Service, {
        title: '您的反馈有了答复',
        summary: complaint.answer,
        text: `<p>您反馈的问题：${escapeMarkup(complaint.describe)}</p><p><strong>客服回复：</strong>${complaint.answer}</p>`,
        at: complaint.at + ANSWER_TIME,
        jump: MessageJump.OpensMessage,
      })
    }
  }
}

const DAY = 86_400

const OLD: [describe: string, want: string][] = [
  ['草莓压坏了几颗，盒底都湿了，包装能不能垫厚一点？附上开箱的照片和视频。', WANTS.refund],
  ['希望晚上九点以后也能送货。', WANTS.improvement],
  ['收银台只开了一个，排队等了二十分钟。', WANTS.improvement],
  ['买的牛奶离保质期只剩两天，想换一盒新鲜的。', WANTS.exchange],
]

/** Returns a member's earlier complaints. The newest has no answer yet; the next one has a picture and a video. */
export function seedComplaints({ mobile, name }: { mobile: string, name: string }, now: number): Complaint[] {
  const old = Array.from({ length: 12 }, (_, at): Complaint => {
    const [describe, appeal_type] = OLD[at % OLD.length]
    return {
      type: '',
      category: '',
      appeal_type,
      describe,
      arrival_time: at ? '' : now - 3 * DAY,
      order_code: at ? '' : '2026010300042',
      order_id: '',
      store_id: '4001',
      store_name: at % 3 ? '' : '禾岚侨香店',
      store_number: at % 3 ? '' : '4008004001',
      contact_number: mobile,
      customer_name: at ? '' : name,
      images: at ? [] : ['xcx/orders/at-the-door.png', 'xcx/goods-page/dish.mp4'],
      at: now - (2 + at * 9) * DAY,
      answer: ANSWERS[appeal_type],
    }
  })
  return [{ ...old[0], describe: '自助结账机读不出会员码，试了三次。', appeal_type: WANTS.call, images: [], at: now, answer: undefined }, ...old]
}
