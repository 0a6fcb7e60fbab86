import type { SubscriptionGroup, SubscriptionItem } from '@/api/subscription'
import { onShow } from '@dcloudio/uni-app'
import { computed, reactive, ref } from 'vue'
import { getSubscriptions, updateSubscription } from '@/api/subscription'
import { queueToast } from '@/constants/common'
import { useAnswer } from '@/hooks/page/use-answer'
import { usePermissionStore } from '@/store/modules/permission'
import { queryClient } from '@/utils/query-client'

const QUERY_KEY = ['/api/message/subscription']

/** Which messages the member gets. While the phone forbids notifications, all are shown as off. */
export function useSubscriptions() {
  const permission = usePermissionStore()
  const authorized = ref(false)
  const pendingIds = reactive(new Set<string>())
  /** To be turned on when the customer comes back from the phone's settings. */
  let waiting: SubscriptionItem[] = []

  const { answer, state, reload, renew } = useAnswer({
    queryKey: QUERY_KEY,
    ask: options => getSubscriptions({ ...options, showError: false }),
    forMembers: true,
  })
  const groups = computed(() => authorized.value
    ? answer.value
    : answer.value?.map(group => ({ ...group, list: group.list.map(template => ({ ...template, is_enabled: false })) })))

  /** Shows what was saved without a new answer, because loading one may fail. */
  function showSaved(ids: string[], is_enabled: boolean) {
    queryClient.setQueryData<SubscriptionGroup[]>(QUERY_KEY, saved => saved?.map(group => ({
      ...group,
      list: group.list.map(template => ids.includes(template.template_id) ? { ...template, is_enabled } : template),
    })))
  }

  async function change(templates: SubscriptionItem[], is_enabled: boolean) {
    const ids = templates.map(({ template_id }) => template_id)
    ids.forEach(id => pendingIds.add(id))
    const updates = await Promise.allSettled(templates.map(({ message_type, template_id }) =>
      updateSubscription({ message_type, template_id, is_enabled })))
    const savedIds = ids.filter((_, at) => updates[at].status === 'fulfilled')
    showSaved(savedIds, is_enabled)
    ids.forEach(id => pendingIds.delete(id))
    await renew()
    if (updates.some(({ status }) => status === 'rejected'))
      queueToast('部分设置未保存')
  }

  async function requestEnable(templates: SubscriptionItem[]) {
    waiting = templates
    if (await permission.navigateToAppSettings())
      return
    waiting = []
    queueToast('请前往设置允许通知')
  }

  onShow(() => {
    authorized.value = permission.checkNotificationPermission()
    const wanted = waiting
    waiting = []
    if (!wanted.length)
      return
    if (authorized.value)
      change(wanted, true)
    else
      queueToast('请先允许通知')
  })

  return { authorized, pendingIds, groups, state, reload, change, requestEnable, openSettings: permission.navigateToAppSettings }
}
