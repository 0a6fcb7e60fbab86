import type { MaybeRefOrGetter } from 'vue'
import type { CallOptions } from '@/utils/request/request'
import { toValue } from 'vue'
import { getCouponPackLogs, getInstantCoupons, getPreSaleCoupons } from '@/api'
import { CouponPackStatus, CouponStatus } from '@/constants/coupons'
import { useLogin } from '@/hooks/use-login'
import { usePagedList } from '@/hooks/use-paged-list'
import { COUPON_LISTS } from '@/utils/coupon-lists'

/** Only an empty page tells that the last one was the end. */
const nextUnlessEmpty = (pages: { list: unknown[] }[], lastPage: number) => pages[pages.length - 1].list.length ? lastPage + 1 : undefined

function useMemberList<Row>(queryKey: unknown[], load: (page: number, options: CallOptions) => Promise<Row[]>, enabled: MaybeRefOrGetter<boolean> = true) {
  const { isMember } = useLogin()
  return usePagedList<Row>({
    queryKey,
    fetchPage: async (page, _, options) => ({ list: await load(page, options) }),
    getNextPage: nextUnlessEmpty,
    enabled: () => isMember.value && toValue(enabled),
  })
}

export function useInstantCouponList(status = CouponStatus.NORMAL, enabled?: MaybeRefOrGetter<boolean>) {
  return useMemberList([COUPON_LISTS.instant, { status }], (page, options) => getInstantCoupons(page, status, options), enabled)
}

export function usePreSaleCouponList(status = CouponStatus.NORMAL, enabled?: MaybeRefOrGetter<boolean>) {
  return useMemberList([COUPON_LISTS.preSale, { status }], (page, options) => getPreSaleCoupons(page, status, options), enabled)
}

export function useCouponPackLogList(status = CouponPackStatus.NORMAL) {
  return useMemberList([COUPON_LISTS.packs, status], (page, options) => getCouponPackLogs(page, status, options))
}
