import type { EnergyTask } from '@/api/member'
import { debounce } from 'es-toolkit'
import { getEnergyConfig } from '@/api/member'
import { EnergyTaskType, TaskLimitState } from '@/constants/member'
import { useAnswer } from '@/hooks/page/use-answer'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { navigate } from '@/store/navigate'
import { toNumber } from '@/utils/numeric'

const HOME = '/pages/index/index'

/** The page that opens for a task. There is none for an invitation, which starts with `invite`. */
const TASK_ROUTES: Record<EnergyTaskType, string> = {
  [EnergyTaskType.CONSUMPTION_PREFERENCE]: '/pages/subpackages/member-benefits/energy-value/preference',
  [EnergyTaskType.SHOPPING_CONSUMPTION]: HOME,
  [EnergyTaskType.MULTIPLE_CONSUMPTION]: HOME,
  [EnergyTaskType.PRODUCT_REVIEW]: '/pages/subpackages/evaluation/index',
  [EnergyTaskType.PRODUCT_SHARE]: HOME,
  [EnergyTaskType.INVITE_FRIEND]: '',
}

const TAP_PAUSE = 500

/** Whether the member can get no more energy from the task. */
export const isUsedUp = ({ is_limit_reached }: EnergyTask) => toNumber(is_limit_reached) === TaskLimitState.DISABLED

export function useEnergyTasks(invite: () => unknown) {
  const page = usePageMoves()
  const { answer: tasks, state, reload } = useAnswer({
    queryKey: ['getEnergyConfig'],
    ask: getEnergyConfig,
    forMembers: true,
    reloadsOnShow: true,
  })

  function start({ type }: EnergyTask) {
    if (type === EnergyTaskType.INVITE_FRIEND)
      return invite()
    const path = TASK_ROUTES[type]
    if (path)
      navigate({ path })
  }

  /** The last of several quick taps counts. */
  const doTask = debounce((task: EnergyTask) => {
    if (!isUsedUp(task))
      page.ifStillHere(() => start(task))
  }, TAP_PAUSE)

  return { tasks, state, reload, doTask }
}
