import { queryClient } from '@/utils/query-client'

export const ALL_ADDRESSES = '/api/address/all'
export const SPLIT_ADDRESSES = '/api/address/splitall'

/** After a change of the saved addresses; the list on screen loads at once. */
export function reloadAddresses() {
  queryClient.invalidateQueries({ queryKey: [ALL_ADDRESSES] })
  queryClient.invalidateQueries({ queryKey: [SPLIT_ADDRESSES] })
}
