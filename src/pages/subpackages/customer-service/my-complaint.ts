import type { FeedbackRecord } from '@/api/feedback'

const KEY = 'myComplaint'

/** Keeps a complaint in the storage, for the page that the list opens to show it. */
export const keepComplaint = (complaint: FeedbackRecord) => uni.setStorageSync(KEY, JSON.stringify(complaint))

export async function readComplaint(): Promise<FeedbackRecord | undefined> {
  try {
    const { data } = await uni.getStorage({ key: KEY })
    return JSON.parse(data)
  }
  catch {
    // Nothing is stored if a link has opened the page.
  }
}

export const forgetComplaint = () => uni.removeStorageSync(KEY)
