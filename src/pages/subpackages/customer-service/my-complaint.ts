import type { FeedbackRecord } from '@/api/feedback'

const KEY = 'myComplaint'

/** A complaint on its way from the list to its page. */
export const keepComplaint = (complaint: FeedbackRecord) => uni.setStorageSync(KEY, JSON.stringify(complaint))

export async function readComplaint(): Promise<FeedbackRecord | undefined> {
  try {
    const { data } = await uni.getStorage({ key: KEY })
    return JSON.parse(data)
  }
  catch {
    // Opened by a link.
  }
}

export const forgetComplaint = () => uni.removeStorageSync(KEY)
