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

/** What has come of a visit whose login ended. */
export interface MadeOrder {
  /** Empty when no order is known. */
  orderId: string
  /** Where an answer got lost: the services tell its owner whether there is an order. */
  findLost?: () => Promise<string>
}

export const newProgress = (): OrderProgress => shallowReactive({ step: 'open', unansweredSince: 0, orderId: '' })
