import type { RiderInfo } from '@/api/order-records'
import { onHide, onShow } from '@dcloudio/uni-app'
import { computed, onUnmounted, shallowRef } from 'vue'
import { getDriverInfo } from '@/api/order'
import { queueToast } from '@/constants/common'
import { useMemberPage } from '@/hooks/member/use-member-page'
import { useAnswer } from '@/hooks/page/use-answer'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { isSet } from '@/utils/numeric'
import { isGoingToStore } from './rider-map'

const INTERVAL = 30_000
/** The time to read the last toast before the page closes, in ms. */
const FAREWELL = 1500

/** Returns a text that says why there is no rider to follow, or nothing while one is on the way. */
function findEnd(rider?: RiderInfo) {
  if (!rider)
    return '订单配送异常'
  if (!isSet(rider.distance))
    return isGoingToStore(rider.status) ? '订单配送信息有变，请稍后再查看~' : '订单已配送完成，欢迎下次光临~'
}

/** Follows the rider of an order while the page is shown, and closes the page when there is none to follow. */
export function useRider(getOrderId: () => string) {
  useMemberPage()
  const { goBack } = usePageMoves()
  const lastOnTheWay = shallowRef<RiderInfo>()
  let timer: ReturnType<typeof setInterval> | undefined
  let farewell: ReturnType<typeof setTimeout> | undefined
  let isFollowing = false

  const { answer, state, reload } = useAnswer({
    queryKey: () => ['rider', getOrderId()],
    async ask(call) {
      // With a rider on the map, a lost connection needs a toast: the old position would look like the current one.
      const tellNoAnswer = call.showError && Boolean(lastOnTheWay.value)
      const rider = await getDriverInfo({ order_id: getOrderId() }, { ...call, tellNoAnswer })
      const end = findEnd(rider)
      if (!end)
        lastOnTheWay.value = rider
      else if (isFollowing)
        leave(end)
      return rider
    },
    forMembers: true,
    subject: getOrderId,
    reloadsOnReturn: false,
  })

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

  onShow(() => {
    stop()
    isFollowing = true
    timer = setInterval(reload, INTERVAL)
    reload()
  })
  onHide(stop)
  onUnmounted(stop)

  return { rider: computed(() => answer.value && lastOnTheWay.value), state, reload }
}
