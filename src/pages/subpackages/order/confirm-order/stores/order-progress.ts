import { shallowReactive } from 'vue'

/** Where the order of one visit stands. A late answer changes the order that it belongs to. */
export interface OrderProgress {
  step: 'open' | 'sending' | 'ordered'
  /** When the first submit went out of which an order may have come without an answer; 0: there is none. */
  unansweredSince: number
  orderId: string
  /** Of the last submit. */
  answer?: Promise<unknown>
}

export const newProgress = (): OrderProgress => shallowReactive({ step: 'open', unansweredSince: 0, orderId: '' })
