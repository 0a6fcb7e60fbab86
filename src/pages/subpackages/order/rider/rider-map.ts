import type { RiderInfo } from '@/api/order-records'
import type { MapMarker, MapPoint } from '@/components/base/map-view/map'
import type { Numeric } from '@/utils/numeric'
import { middleOf, readPoint } from '@/components/base/map-view/map'
import { appConfig } from '@/constants/app'
import { OrderStatus } from '@/constants/order'
import { toNumber } from '@/utils/numeric'

const picture = (name: string) => `${appConfig.imgUrl}/order/${name}.png`

/** The distance below which the rider is shown in the store, in metres. */
const IN_STORE = 3

/** The map's zoom level for distances above so many metres. */
const ZOOMS: [metres: number, scale: number][] = [[1500, 13], [1000, 14], [500, 15], [230, 16], [150, 17], [50, 18]]

export const isGoingToStore = (phase: Numeric) => String(phase) === OrderStatus.PENDING_PICKUP

export function formatRiderDistance(metres: Numeric) {
  const distance = toNumber(metres)
  return distance >= 1000 ? `${Math.round(distance / 100) / 10}km` : `${distance}m`
}

/** Hides the second character of the rider's name. */
export function maskRiderName(name?: string | null) {
  return [...name ?? ''].map((character, place) => place === 1 ? '*' : character).join('')
}

const nameStore = ({ store_name }: RiderInfo) => ({ content: `${appConfig.brand}(${store_name ?? ''})` })

/** Returns what the map shows. It has no markers unless the rider is on the way to the store or to the customer. */
export function drawRider(rider: RiderInfo, avatar: string) {
  const distance = toNumber(rider.distance)
  const scale = ZOOMS.find(([metres]) => distance > metres)?.[1] ?? 19
  const at = readPoint(rider.driver_latitude, rider.driver_longitude)
  const store = readPoint(rider.store_latitude, rider.store_longitude)
  const user = readPoint(rider.user_latitude, rider.user_longitude)

  if (isGoingToStore(rider.staus) && store) {
    if (distance < IN_STORE)
      return { scale, center: store, markers: [{ ...store, id: 4, iconPath: picture('rider_in_store'), width: 90, height: 66, callout: nameStore(rider) }] }
    if (at)
      return { scale, center: middleOf([store, at]), markers: [{ ...store, id: 4, iconPath: picture('store'), width: 40, height: 40, callout: nameStore(rider) }, bubble(rider, at), bike(at, store)] }
  }
  else if (String(rider.status) === OrderStatus.DELIVERING && at && user) {
    return { scale, center: middleOf([user, at]), markers: [bike(at, user), bubble(rider, at), { ...user, id: 3, iconPath: avatar, width: 36, height: 36 }] }
  }
  return { scale, center: undefined, markers: [] }
}

/** Returns the marker of the rider, who faces the direction in which they ride. */
function bike(at: MapPoint, goal: MapPoint): MapMarker {
  return { ...at, id: 1, iconPath: picture(at.longitude > goal.longitude ? 'left_rider' : 'right_rider'), width: 45, height: 50, zIndex: 2 }
}

function bubble({ status, distance }: RiderInfo, at: MapPoint): MapMarker {
  const toStore = isGoingToStore(status)
  return {
    ...at,
    id: 2,
    iconPath: picture('avatar_arrow'),
    width: 18,
    height: 11,
    zIndex: 1,
    // Moves the bubble above the rider's picture, which is at the same point of the map.
    anchor: { x: 0.5, y: 5.2 },
    label: {
      lines: [
        [{ text: `骑手正${toStore ? '赶往商家' : '在送货'}`, isBold: true }],
        [{ text: `距离${toStore ? '商家' : '您'} `, fontSize: 10, color: '#999999' }, { text: formatRiderDistance(distance), fontSize: 10, color: '#f98b24' }],
      ],
      anchorX: -52,
      anchorY: -108,
    },
  }
}
