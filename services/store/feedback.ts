/*
 * Takes complaints from members and lists them with their answers. Both calls work on the member's
 * own complaints, and the list derives its status from whether an answer exists.
 */
import type { ComplaintSubmission, FeedbackRecord } from '../../src/api/feedback'
import type { CallContext, Calls } from '../core'
import type { Complaint } from '../data/complaints'
import type { PageFields, Plain } from '../records'
import { fileUrl, Refusal } from '../core'
import { WANTS } from '../data/complaints'
import { isoMinute } from '../data/days'
import { secondsOf } from '../data/orders'
import { pageOf } from '../records'

export const feedbackCalls: Calls = {
  'api/feedback/getstore': (_: object, { chain }) => chain.stores.all.map(({ store_id, name, mobile }) => ({ store_id, name, mobile })),
  'api/feedback/complain': complain,
  'api/feedback/index': listComplaints,
}

function complain(complaint: ComplaintSubmission, { chain, requireMember }: CallContext) {
  // The description must not be empty, and the type must be one of the values in WANTS.
  if (!complaint.describe || !Object.values(WANTS).includes(complaint.appeal_type))
    throw new Refusal('请完整填写反馈内容')
  // Adding at the front keeps the newest complaint first, so the list needs no sorting. The time
  // is kept in seconds.
  requireMember().complaints.unshift({ ...complaint, at: secondsOf(chain.clock.now()) })
}

function listComplaints(page: PageFields, { headers, requireMember }: CallContext) {
  // A complaint with an answer gets status '1', one without gets '0'. The stored seconds are
  // multiplied by 1000 for Date.
  return pageOf(requireMember().complaints, page).map(({ at, answer, images, ...fields }: Complaint): Plain<FeedbackRecord> => ({
    ...fields,
    // Demo complaints name their pictures by path, those of customers by full address.
    images: images.map(image => image.startsWith('http') ? image : fileUrl(headers, image)),
    publish_type: fields.appeal_type === WANTS.improvement ? '1' : '2',
    status: answer ? '1' : '0',
    status_name: answer ? '已回复' : '待处理',
    created_time: isoMinute(new Date(at * 1000)),
    remark: answer,
  }))
}
