import { useAddressStore } from '@/store/modules/address'
import { openPage } from '@/utils/navigation'
import { pageUrl } from '@/utils/page-options'

/** Leads a member to their addresses, or to the first one that is to be written. */
export async function openAddressChoice() {
  const hasAddress = await useAddressStore().updateHasAddress()
  openPage(hasAddress
    ? pageUrl('/pages/subpackages/address-manage/index', { search: true })
    : pageUrl('/pages/subpackages/address-manage/detail/index', { select: true }))
}
