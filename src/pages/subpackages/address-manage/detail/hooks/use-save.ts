import type { AddressForm, FormPlace } from './use-address-form'
import type { AddressSavePayload, AreaIds } from '@/api/address'
import type { PopupHandle } from '@/components/base/qor-popup/use-popup'
import * as v from 'valibot'
import { computed, ref } from 'vue'
import { addAddress, AddressCheckStatus, addressSaveSchema, checkAddress, getAllAddresses, getAreaIds, updateAddress } from '@/api'
import { queueToast } from '@/constants/common'
import { usePageMoves } from '@/hooks/use-page-moves'
import { useAddressStore } from '@/store/modules/address'
import { isSameId } from '@/utils/numeric'
import { oneAtATime } from '@/utils/one-at-a-time'
import { queryClient } from '@/utils/query-client'
import { isRefusal } from '@/utils/request/failure'
import { reloadAddresses } from '../../address-lists'
import { payloadOf } from './use-address-form'

type LocatedPlace = FormPlace & { latitude: number, longitude: number }

const isOnMap = (place: FormPlace): place is LocatedPlace => Boolean(place.latitude && place.longitude && place.name)

const isSettling = () => getCurrentPages().some(({ route }) => route?.includes('confirm-order/index'))

/** Saves the form, and makes the address the delivery address when it is that or shall be. */
export function useSave(form: AddressForm, selectsNew: () => boolean) {
  const address = useAddressStore()
  const { goBack } = usePageMoves()
  const runAlone = oneAtATime()
  const doubtPop = ref<PopupHandle>()
  const doubt = ref('')
  let answerDoubt: (isRight: boolean) => void = () => {}

  function save() {
    const { place, houseNumber, consignee, mobile } = form
    if (!isOnMap(place))
      return queueToast('请选择地址')
    const missing = [[houseNumber, '请输入门牌号'], [consignee, '请输入收货人'], [mobile, '请输入手机号']].find(([value]) => !value.trim())
    if (missing)
      return queueToast(missing[1])
    return runAlone('save', () => checkAndStore(place))
  }

  async function checkAndStore(place: LocatedPlace) {
    if (!await isPlausible(place))
      return
    try {
      await store(place)
    }
    catch (error) {
      console.error(error)
    }
  }

  async function isPlausible({ latitude, longitude, city, name }: LocatedPlace) {
    try {
      const { status, msg } = await checkAddress({ latitude, longitude, address: `${city} ${name} ${form.houseNumber}` })
      return status !== AddressCheckStatus.ABNORMAL || askCustomer(msg || '地址异常，请重新选择地址')
    }
    catch {
      queueToast('地址校验失败，请稍后再试')
      return false
    }
  }

  function askCustomer(text: string) {
    doubt.value = text
    doubtPop.value?.open()
    return new Promise<boolean>(resolve => answerDoubt = resolve)
  }

  async function store(place: LocatedPlace) {
    if (!place.city)
      return queueToast('地址信息不完整，请重新选择地址')
    const areaIds = await fetchAreaIds(place)
    const { success, issues, output } = v.safeParse(addressSaveSchema, payloadOf(form, areaIds))
    if (!success) {
      const messages = issues.map(({ message }) => message)
      console.error('Address refused', messages.join())
      return messages.forEach(message => queueToast(message))
    }

    if (form.addressId)
      await updateAddress(output)
    const savedId = form.addressId ?? await add(output)
    const isDelivery = form.addressId ? isSameId(savedId, address.deliveryAddress.id) : selectsNew()
    if (isDelivery)
      await deliverTo(savedId, place, areaIds)
    queueToast('保存成功')
    reloadAddresses()
    goBack()
  }

  /** Without an answer the address may have been saved all the same: then the next try finds it. */
  let mayBeSaved = false

  async function add(payload: AddressSavePayload) {
    const former = mayBeSaved ? await findSaved(payload) : undefined
    if (former)
      return former.address_id
    try {
      return String(await addAddress(payload))
    }
    catch (error) {
      mayBeSaved ||= !isRefusal(error)
      throw error
    }
  }

  async function deliverTo(address_id: string, place: LocatedPlace, { city_id }: AreaIds) {
    const { province, city, district, name, latitude, longitude } = place
    if (!province || !district)
      return queueToast('无法设为当前地址，请手动选择')
    const { deliveryAddress } = address
    const hasMoved = deliveryAddress.latitude !== latitude || deliveryAddress.longitude !== longitude
    await address.setDeliveryAddress({
      address_id,
      consignee: form.consignee,
      mobile: form.mobile,
      province,
      city,
      district,
      city_id,
      address: name,
      latitude: String(latitude),
      longitude: String(longitude),
    }, {
      cache: true,
      userOperate: true,
      // The customer may have chosen another store than the nearest; a settlement keeps its own.
      storeSearchEnable: hasMoved && !isSettling(),
    })
    uni.$emit('order_account_refresh')
  }

  return {
    save,
    isBusy: computed(() => runAlone.isBusy('save')),
    doubtPop,
    doubt,
    confirmDoubt: () => answerDoubt(true),
    cancelDoubt: () => answerDoubt(false),
  }
}

async function findSaved({ address, house_number, consignee, mobile }: AddressSavePayload) {
  const { address_list, address_filter } = await getAllAddresses({ city: '', store_id: '', selected_address_id: '' })
  return [...address_list, ...address_filter].find(saved =>
    saved.address === address && saved.house_number === house_number && saved.consignee === consignee && saved.mobile === mobile)
}

function fetchAreaIds({ city, district }: FormPlace) {
  const area = { city, district }
  return queryClient.fetchQuery({
    queryKey: ['/api/address/getcityid', area],
    queryFn: () => getAreaIds(area),
    staleTime: Infinity,
    gcTime: Infinity,
    retry: false,
    meta: { sameForAll: true },
  })
}
