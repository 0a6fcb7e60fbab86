import type { AddressSavePayload, AreaIds } from '@/api/address'
import type { MapPoi } from '@/api/places'
import { onLoad } from '@dcloudio/uni-app'
import { reactive, ref, shallowRef } from 'vue'
import { queueToast } from '@/constants/common'
import { useAddressStore } from '@/store/modules/address'
import { useLocationStore } from '@/store/modules/location'
import { usePageOptions } from '@/utils/page-options'
import { readEditParam } from '../edit-param'

/** The point on the map that the address belongs to. */
export interface FormPlace {
  /** The name of the building, estate or school. */
  name: string
  province: string
  city: string
  district: string
  latitude?: number
  longitude?: number
}

export interface AddressForm {
  addressId?: string
  place: FormPlace
  houseNumber: string
  consignee: string
  mobile: string
  isDefault: boolean
  /** Empty when the address has none. */
  tag: string
  /** The customer's own tag, which the form offers beside the usual ones. */
  customTag: string
  isPreSaleAddress: boolean
}

export const USUAL_TAGS = ['家', '公司']

/** The form of a new address, or of the one that the page was opened with. */
export function useAddressForm() {
  const options = usePageOptions()
  const address = useAddressStore()
  const geocoder = useLocationStore()
  /** Whether a new address becomes the delivery address. */
  const selectsAfterSave = ref(false)
  /** The edited address as the service has it. Undefined for a new address, or one without a point on the map. */
  const saved = shallowRef<AddressSavePayload>()
  const form = reactive<AddressForm>({
    place: { name: '', province: '', city: '', district: '' },
    houseNumber: '',
    consignee: '',
    mobile: '',
    isDefault: false,
    tag: '',
    customTag: '',
    isPreSaleAddress: false,
  })

  onLoad(() => {
    const latitude = Number(options.latitude)
    const longitude = Number(options.longitude)
    const hasPoint = Boolean(latitude && longitude)
    selectsAfterSave.value = hasPoint || options.select === 'true'
    if (hasPoint)
      fillFrom(latitude, longitude).catch(error => console.error(error))
    fillFromSaved()
  })

  async function fillFrom(latitude: number, longitude: number) {
    const delivery = address.deliveryAddress
    const isDelivery = delivery.latitude === latitude && delivery.longitude === longitude
    if (isDelivery && delivery.province && delivery.district) {
      const { province, city, district, address: name } = delivery
      form.place = { name, province, city, district, latitude, longitude }
      return
    }

    const former = form.place
    const { address_component: area, pois, address: street } = await geocoder.reverseGeocoder({ latitude, longitude })
    // The customer may have chosen a place meanwhile.
    if (form.place !== former)
      return
    form.place = {
      name: (isDelivery && delivery.address) || pois?.[0]?.title || street || '',
      province: area.province ?? '',
      city: area.city ?? '',
      district: area.district ?? '',
      latitude,
      longitude,
    }
  }

  function fillFromSaved() {
    const param = readEditParam(options.address)
    if (!param)
      return
    uni.setNavigationBarTitle({ title: '编辑收货地址' })
    const { address: name, province, city, district, latitude, longitude } = param
    Object.assign(form, {
      addressId: param.addressId,
      place: { name, province, city, district, latitude, longitude },
      houseNumber: param.houseNumber,
      consignee: param.name,
      mobile: param.mobile,
      isDefault: param.isDefault,
      tag: param.tag,
      customTag: USUAL_TAGS.includes(param.tag) ? '' : param.tag,
      isPreSaleAddress: param.isPreSaleAddress,
    } satisfies AddressForm)
    if (latitude && longitude)
      saved.value = payloadOf(form, { city_id: param.cityId, district_id: param.districtId, province_id: param.provinceId })
  }

  function takePlace({ title, location, ad_info }: Pick<MapPoi, 'title' | 'location' | 'ad_info'>) {
    if (!ad_info)
      return queueToast('地点不可用')
    const { province, city, district } = ad_info
    form.place = { name: title, province, city, district, latitude: location.lat, longitude: location.lng }
  }

  return { form, saved, selectsAfterSave, takePlace }
}

export function payloadOf({ addressId, place, ...form }: AddressForm, areaIds: AreaIds): AddressSavePayload {
  return {
    ...areaIds,
    address: place.name,
    ...(addressId && { address_id: addressId }),
    cityname: place.city,
    consignee: form.consignee,
    house_number: form.houseNumber,
    is_default: form.isDefault ? '1' : '0',
    latitude: String(place.latitude),
    longitude: String(place.longitude),
    mobile: form.mobile,
    tag: form.tag || null,
  }
}
