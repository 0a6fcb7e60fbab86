import type { MapPoi } from '@/api/places'
import { queueToast } from '@/constants/common'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useAddressStore } from '@/store/modules/address'
import { useOpener } from '../hooks/use-opener'

/** How long the map is shown again after the search page before it closes too, in ms. */
const RETURN_TIME = 400

/**
 * Hands the first picked place to the page that opened the map. If `isDeliveryPick` returns true, makes the place the
 * delivery address instead.
 */
export function usePlacePick(isDeliveryPick: () => boolean) {
  const { answer } = useOpener<{ click: MapPoi }>()
  const { whenOnTop, goBack } = usePageMoves()
  let isPicked = false

  function refuse(reason: string) {
    isPicked = false
    queueToast(reason)
  }

  function hand(place: MapPoi) {
    if (!answer('click', place))
      return refuse('页面通信失败，请重试')
    isPicked = true
    goBack()
  }

  function deliverTo({ title, location, ad_info }: MapPoi) {
    if (!location?.lat || !location.lng || !title || !ad_info?.city)
      return refuse('地点不可用')
    isPicked = true
    const { province, city, district } = ad_info
    useAddressStore().setDeliveryAddressWithLocation(
      { address: title, province, city, district, latitude: location.lat, longitude: location.lng },
      { cache: true, userOperate: true },
    )
    uni.switchTab({ url: '/pages/index/index' })
  }

  const take = (place: MapPoi) => isDeliveryPick() ? deliverTo(place) : hand(place)

  function pick(place: MapPoi) {
    if (!isPicked)
      take(place)
  }

  /** Takes a place that the customer has picked on the search page, shortly after that page has closed. */
  function passOn(place: MapPoi) {
    if (isPicked)
      return
    isPicked = true
    whenOnTop(() => take(place), { after: RETURN_TIME })
  }

  return { pick, passOn }
}
