import { computed } from 'vue'
import { queueToast } from '@/constants/common'
import { oneAtATime } from '@/utils/one-at-a-time'

/** For the button that updates the balance of a card. `renew` loads it again, and returns whether an answer came. */
export function useCardUpdate(renew: () => Promise<boolean>) {
  const once = oneAtATime()
  const update = () => once('card', async () => {
    if (await renew())
      queueToast('更新成功')
  })
  return { update, isUpdating: computed(() => once.isBusy('card')) }
}
