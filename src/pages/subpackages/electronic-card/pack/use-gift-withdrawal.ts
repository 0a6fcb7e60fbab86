import type { ElectronicCardGiftRecord } from '@/api/gift-cards'
import { withdrawCardGift } from '@/api/gift-cards'
import { whileLoading } from '@/utils/loading'
import { oneAtATime } from '@/utils/one-at-a-time'

/** Takes back a card that no friend has claimed yet. */
export function useGiftWithdrawal(reload: () => unknown) {
  const once = oneAtATime()

  const withdraw = ({ card_id }: ElectronicCardGiftRecord) => once(String(card_id), async () => {
    try {
      await whileLoading(() => withdrawCardGift(card_id))
      await reload()
    }
    catch (error) {
      console.error(error)
    }
  })

  return { withdraw, isBusy: ({ card_id }: ElectronicCardGiftRecord) => once.isBusy(String(card_id)) }
}
