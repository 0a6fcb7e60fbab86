import type { MaybeRefOrGetter } from 'vue'
import type { PagedListSettings } from '@/hooks/page/use-paged-list'
import type { CallOptions } from '@/utils/request/request'
import { toValue } from 'vue'
import { getCouponPackLogs, getCouponsOfPack, getInstantCoupons, getPreSaleCoupons } from '@/api/coupons'
import { CouponPackStatus, CouponStatus } from '@/constants/coupons'
import { useLogin } from '@/hooks/member/use-login'
import { usePagedList } from '@/hooks/page/use-paged-list'
import { COUPON_LISTS } from '@/utils/coupon-lists'

type Switch = MaybeRefOrGetter<boolean>

interface MemberList<Row> extends Pick<PagedListSettings<Row, object>, 'queryKey' | 'getNextPage'> {
  load: (page: number, options: CallOptions) => Promise<Row[]>
  enabled?: Switch
}

function useMemberList<Row>({ queryKey, load, enabled = true, getNextPage = nextUnlessEmpty }: MemberList<Row>) {
  const { isMember } = useLogin()
  return usePagedList<Row>({
    queryKey,
    fetchPage: async (page, _, options) => ({ list: await load(page, options) }),
    getNextPage,
    enabled: () => isMember.value && toValue(enabled),
  })
}

/** Returns the number of the next page until a page is empty, because nothing else tells where the list ends. */
function nextUnlessEmpty(pages: { list: unknown[] }[], lastPage: number) {
  return pages[pages.length - 1].list.length ? lastPage + 1 : undefined
}

export function useInstantCouponList(status = CouponStatus.NORMAL, enabled?: Switch) {
  return useMemberList({ queryKey: [COUPON_LISTS.instant, { status }], load: (page, options) => getInstantCoupons(page, status, options), enabled })
}

export function usePreSaleCouponList(status = CouponStatus.NORMAL, enabled?: Switch) {
  return useMemberList({ queryKey: [COUPON_LISTS.preSale, { status }], load: (page, options) => getPreSaleCoupons(page, status, options), enabled })
}

export function useCouponPackLogList(status = CouponPackStatus.NORMAL) {
  return useMemberList({ queryKey: [COUPON_LISTS.packs, status], load: (page, options) => getCouponPackLogs(page, status, options) })
}

/** The coupons of one bought pack, which come all at once. */
export function usePackCouponList(getId: () => string) {
  return useMemberList({
    queryKey: () => [COUPON_LISTS.packCoupons, getId()],
    load: (_, options) => getCouponsOfPack(getId(), options),
    getNextPage: () => undefined,
    enabled: () => Boolean(getId()),
  })
}
