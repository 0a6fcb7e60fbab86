import type { DeletionProof } from '@/api/user-centre'
import { closePages } from '@/utils/navigation'

/** The proof can delete the account, so it travels in no address: those are tracked. */
let proof: DeletionProof | undefined

export const handOverProof = (given: DeletionProof) => void (proof = given)

export function takeProof() {
  const taken = proof
  proof = undefined
  return taken
}

export const showMeTab = () => uni.switchTab({ url: '/pages/user-center/index' })

/** Past the page that asks for the code. */
export const backToAccount = () => closePages(2)
