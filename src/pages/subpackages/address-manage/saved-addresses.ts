import { queryClient } from '@/utils/query-client'

export const ALL_ADDRESSES = '/api/address/all'
export const SPLIT_ADDRESSES = '/api/address/splitall'

/** Has to be called after each change of the saved addresses. A list on the screen loads again at once. */
export function reloadAddresses() {
  queryClient.invalidateQueries({ queryKey: [ALL_ADDRESSES] })
  queryClient.invalidateQueries({ queryKey: [SPLIT_ADDRESSES] })
}
