import type { AddressSavePayload } from '@/api/address'
import { addAddress, getAllAddresses, updateAddress } from '@/api/address'
import { isRefusal } from '@/utils/request/failure'

const WHOLE_BOOK = { city: '', store_id: '', selected_address_id: '' }
const TELLING_FIELDS = ['address', 'house_number', 'consignee', 'mobile'] as const

/**
 * Returns a function that saves a new address and returns its id. A call whose answer got lost may have saved the
 * address after all: if so, the next call changes that address instead of adding a second one.
 */
export function addingOnce() {
  let unanswered: AddressSavePayload | undefined
  let addedId: string | undefined

  return async (payload: AddressSavePayload) => {
    addedId ??= unanswered && await findSaved(unanswered)
    if (addedId) {
      await updateAddress({ ...payload, address_id: addedId })
      return addedId
    }
    try {
      return String(await addAddress(payload))
    }
    catch (error) {
      if (!isRefusal(error))
        unanswered = payload
      throw error
    }
  }
}

async function findSaved(payload: AddressSavePayload) {
  const { address_list, address_filter } = await getAllAddresses(WHOLE_BOOK)
  return [...address_list ?? [], ...address_filter ?? []]
    .find(saved => TELLING_FIELDS.every(field => String(saved[field]) === payload[field]))
    ?.address_id
}
