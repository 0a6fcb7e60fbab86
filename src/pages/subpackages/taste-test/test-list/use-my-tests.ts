import { computed, ref } from 'vue'
import { getMyTryList } from '@/api/taste-tests'
import { MyTryListType } from '@/constants/goods'
import { useMemberPage } from '@/hooks/member/use-member-page'
import { onReturn } from '@/hooks/page/use-page-shown'
import { usePagedList } from '@/hooks/page/use-paged-list'
import { toNumber } from '@/utils/numeric'

/** The customer's taste tests, with a tab for each state. */
export function useMyTests() {
  const { loginPop, isMember } = useMemberPage()
  const tab = ref(MyTryListType.All)
  const queryKey = computed(() => ['/api/tryactivity/mytrylist', { type: tab.value }])
  const list = usePagedList({
    queryKey,
    fetchPage: (page, count, call) => getMyTryList({ type: tab.value, page, count }, call),
    enabled: isMember,
  })
  onReturn(list.refetch)

  /** How many tests are under review. Each tab's answer contains it. The last number stays until the next is there. */
  const underReview = computed((last = 0): number => {
    const newest = list.pages.value.at(0)
    return newest ? toNumber(newest.type_totals?.confirm) : last
  })
  const tabs = computed(() => [
    { key: MyTryListType.All, name: '全部' },
    { key: MyTryListType.WaitEvaluation, name: '待评价' },
    { key: MyTryListType.Confirm, name: '确认中', badge: underReview.value },
    { key: MyTryListType.Payed, name: '已入账' },
    { key: MyTryListType.Fail, name: '未通过/超时' },
  ])

  return { loginPop, isMember, tab, tabs, queryKey, list }
}
