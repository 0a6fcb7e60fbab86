import type { Calls } from '../core'

export const cardCalls: Calls = {}
