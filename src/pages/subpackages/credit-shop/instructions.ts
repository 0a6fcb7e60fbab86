import type { InjectionKey } from 'vue'
import type { PointsCoupon } from '@/api/points-shop'
import { inject, provide, ref } from 'vue'

/** How a coupon can be used. */
export interface Instructions {
  coupon: PointsCoupon
  /** What "立即兑换" does; without it the coupon can only be looked at. */
  exchange?: () => void
}

interface InstructionsHandle { open: (instructions: Instructions) => void }

const OPEN: InjectionKey<(instructions: Instructions) => void> = Symbol('instructions')

/** For the page, which holds the one `InstructionsPopup` for all that lies in it. */
export function provideInstructions() {
  const popup = ref<InstructionsHandle>()
  provide(OPEN, instructions => popup.value?.open(instructions))
  return popup
}

export const useInstructions = () => inject(OPEN, () => {})
