import type { InjectionKey } from 'vue'
import type { PointsCoupon } from '@/api/points-shop'
import { inject, provide, ref } from 'vue'

/** What the popup that explains a coupon has to show. */
export interface Instructions {
  coupon: PointsCoupon
  /** Called when the customer taps "立即兑换". Without it, the popup has no such button. */
  exchange?: () => void
}

interface InstructionsHandle { open: (instructions: Instructions) => void }

const OPEN: InjectionKey<(instructions: Instructions) => void> = Symbol('instructions')

/** For the page: returns the ref for its `InstructionsPopup`, which all its components open with `useInstructions`. */
export function provideInstructions() {
  const popup = ref<InstructionsHandle>()
  provide(OPEN, instructions => popup.value?.open(instructions))
  return popup
}

export const useInstructions = () => inject(OPEN, () => {})
