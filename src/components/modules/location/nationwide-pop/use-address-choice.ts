import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useAddressStore } from '@/store/modules/address'
import { pageUrl } from '@/utils/page-options'

/** Leads a member to their addresses, or to the first one that is to be written. */
export function useAddressChoice() {
  const { open } = usePageMoves()
  return async () => {
    const hasAddress = await useAddressStore().updateHasAddress()
    open(hasAddress
      ? pageUrl('/pages/subpackages/address-manage/index', { search: true })
      : pageUrl('/pages/subpackages/address-manage/detail/index', { select: true }))
  }
}
