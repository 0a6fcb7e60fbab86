import type { StorePeriod } from '@/api/home'
import { DELIVERY_TYPE_NAMES, DeliveryType, ScheduleTimeType } from '@/constants/delivery'
import { useAddressStore } from '@/store/modules/address'
import { useDeliveryStore } from '@/store/modules/delivery'
import { useStoreStore } from '@/store/modules/store'

export interface Example {
  name: string
  modes: DeliveryType[]
  isSchedule?: boolean
  isBooked?: boolean
}

export const KEYWORDS = ['当季草莓', '现烤面包', '家庭装牛奶'].map(title => ({ title, url: '/pages/search/index' }))

export const PERIODS: StorePeriod[] = [
  { date: '今天(12月25日)', date_time: '2026-12-25', period: ['18:00-19:00', '19:00-20:00'] },
  { date: '明天(12月26日)', date_time: '2026-12-26', period: ['09:00-10:00', '10:00-11:00', '11:00-12:00'] },
]

export const ADDRESS = {
  address_id: '9',
  consignee: '林晓',
  mobile: '13800000001',
  province: '福建省',
  city: '厦门市',
  district: '思明区',
  address: '软件园二期观日路24号楼下的小花园东门',
  latitude: '24.4872',
  longitude: '118.1815',
}

const { HELAN_DELIVERY, SELF, HALF_DAY_DELIVERY, NATIONWIDE_DELIVERY } = DeliveryType

const examples: Example[] = [
  { name: '即时送或定时达', modes: [HELAN_DELIVERY, SELF] },
  { name: '已预约送达', modes: [HELAN_DELIVERY, SELF], isBooked: true },
  { name: '只有即时送', modes: [HELAN_DELIVERY, SELF], isSchedule: false },
  { name: '半日达', modes: [HALF_DAY_DELIVERY, SELF] },
  { name: '半日达已预约', modes: [HALF_DAY_DELIVERY, SELF], isBooked: true },
  { name: '自提', modes: [SELF, HELAN_DELIVERY] },
  { name: '自提已预约', modes: [SELF, HELAN_DELIVERY], isBooked: true },
  { name: '全国送', modes: [NATIONWIDE_DELIVERY] },
]

const BOOKED = { date: PERIODS[0].date, timeRange: PERIODS[0].period[1], canonicalDate: PERIODS[0].date_time }

/** Examples of a store with different delivery types and booked times. `show` applies one of them to the app. */
export function useExamples() {
  function show({ modes, isBooked }: Example) {
    const delivery = useDeliveryStore()
    useAddressStore().setDeliveryAddress(ADDRESS, { storeSearchEnable: false })
    useStoreStore().setCurrentStore({
      store_id: '1003',
      company_id: '1000001',
      name: '禾岚五缘湾店',
      is_deliverable: true,
      delivery_type_list: modes.map(mode => ({ delivery_type: mode, name: DELIVERY_TYPE_NAMES[mode] })),
    }, true)
    delivery.setDeliveryType(modes[0])
    for (const kind of [ScheduleTimeType.DELIVERY, ScheduleTimeType.PICKUP])
      delivery.setDeliveryTime(isBooked ? BOOKED : null, kind)
  }
  return { examples, show }
}
