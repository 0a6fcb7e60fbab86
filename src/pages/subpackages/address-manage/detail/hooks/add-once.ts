import type { AddressSavePayload } from '@/api/address'
import { addAddress, getAllAddresses, updateAddress } from '@/api/address'
import { isRefusal } from '@/utils/request/failure'

const WHOLE_BOOK = { city: '', store_id: '', selected_address_id: '' }
const TELLING_FIELDS = ['address', 'house_number', 'consignee', 'mobile'] as const

/**
 * Gives a function that saves a new address and gives its id. A call without an answer may have saved it all the same:
 * then the next one changes that address.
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
