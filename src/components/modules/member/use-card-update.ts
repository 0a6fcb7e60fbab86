import { computed } from 'vue'
import { queueToast } from '@/constants/common'
import { oneAtATime } from '@/utils/one-at-a-time'

/** The button that asks how much is left on a card. `renew` tells whether there is an answer. */
export function useCardUpdate(renew: () => Promise<boolean>) {
  const once = oneAtATime()
  const update = () => once('card', async () => {
    if (await renew())
      queueToast('更新成功')
  })
  return { update, isUpdating: computed(() => once.isBusy('card')) }
}
