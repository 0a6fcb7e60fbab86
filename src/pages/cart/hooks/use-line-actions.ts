import type { InjectionKey } from 'vue'
import type { CartLine } from '@/api/cart-data'
import type { GoodsItem } from '@/api/goods'
import { inject, provide } from 'vue'

/** What the sections of the cart can ask their page to do. */
export interface LineActions {
  handleSelect: (isSelected: number, cartIds?: string[]) => void
  handleDelete: (line: CartLine, how?: 'direct') => void
  handleCollect: (line: CartLine) => void
  handleSpecOpen: (goods: GoodsItem) => void
  openPreSaleTime: (line: CartLine) => void
  redeem: (line: CartLine) => void
  cancelRedemption: (line: CartLine) => void
  tellOverLimit: (line: CartLine, text?: string) => void
  openGifts: (billKey: string, billId: string) => void
  explainFee: (note: string) => void
  clearInvalid: () => void
  openStores: () => void
  changeStore: () => void
  changeMode: () => void
  login: () => void
}

const LINE_ACTIONS: InjectionKey<LineActions> = Symbol('line actions')

export const provideLineActions = (actions: LineActions) => provide(LINE_ACTIONS, actions)

export function useLineActions() {
  const actions = inject(LINE_ACTIONS)
  if (!actions)
    throw new Error('The sections of the cart need its page')
  return actions
}
