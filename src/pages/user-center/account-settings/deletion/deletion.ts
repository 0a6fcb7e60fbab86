import type { DeletionProof } from '@/api/user-centre'
import { closePages } from '@/utils/navigation'

/** The mobile number and code that can delete the account. Kept here for the next page, because links are tracked. */
let proof: DeletionProof | undefined

export const handOverProof = (given: DeletionProof) => void (proof = given)

export function takeProof() {
  const taken = proof
  proof = undefined
  return taken
}

export const showMeTab = () => uni.switchTab({ url: '/pages/user-center/index' })

/** Closes the confirm page, and the page below it that has asked for the code. */
export const backToAccount = () => closePages(2)
