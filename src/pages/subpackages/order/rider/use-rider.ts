import type { RiderInfo } from '@/api/order-records'
import { onHide, onShow } from '@dcloudio/uni-app'
import { onUnmounted, shallowRef } from 'vue'
import { getDriverInfo } from '@/api'
import { queueToast } from '@/constants/common'
import { usePageMoves } from '@/hooks/use-page-moves'
import { getCustomer } from '@/store/shopping-context'
import { newestWanted } from '@/utils/late-answers'
import { isSet } from '@/utils/numeric'
import { isGoingToStore } from './rider-map'

const INTERVAL = 30_000
/** For the last words to be read. */
const FAREWELL = 1500

/** Follows the rider of an order while the page is shown, and leaves it when there is nobody to follow. */
export function useRider(getOrderId: () => string) {
  const rider = shallowRef<RiderInfo>()
  const { goBack } = usePageMoves()
  const ask = newestWanted(getCustomer)
  let timer: ReturnType<typeof setInterval> | undefined
  let farewell: ReturnType<typeof setTimeout> | undefined
  let isFollowing = false

  function stop() {
    isFollowing = false
    clearInterval(timer)
    clearTimeout(farewell)
  }

  function leave(reason: string) {
    stop()
    queueToast(reason)
    farewell = setTimeout(goBack, FAREWELL)
  }

  async function poll() {
    const isWanted = ask()
    try {
      const answer = await getDriverInfo({ order_id: getOrderId() })
      if (!isWanted() || !isFollowing)
        return
      if (!answer || !Object.keys(answer).length)
        return leave('订单配送异常')
      if (!isSet(answer.distance))
        return leave(isGoingToStore(answer.status) ? '订单配送信息有变，请稍后再查看~' : '订单已配送完成，欢迎下次光临~')
      rider.value = answer
    }
    catch (error) {
      console.error(error)
    }
  }

  onShow(() => {
    stop()
    isFollowing = true
    timer = setInterval(poll, INTERVAL)
    poll()
  })
  onHide(stop)
  onUnmounted(stop)

  return rider
}
