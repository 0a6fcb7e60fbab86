import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useAddressStore } from '@/store/modules/address'
import { pageUrl } from '@/utils/page-options'

/** Returns a function that opens the member's saved addresses, or the form for a new one if there are none. */
export function useAddressChoice() {
  const { open } = usePageMoves()
  return async () => {
    const hasAddress = await useAddressStore().updateHasAddress()
    open(hasAddress
      ? pageUrl('/pages/subpackages/address-manage/index', { search: true })
      : pageUrl('/pages/subpackages/address-manage/detail/index', { select: true }))
  }
}
