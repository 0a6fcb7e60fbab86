import { queueToast } from '@/constants/common'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useLocationStore } from '@/store/modules/location'

/**
 * Locates the phone. If that fails, says what to do, but only if the customer is still on the page: without a signal,
 * it may take more than a minute.
 */
export function useLocate(explainPermission: () => void) {
  const { ifStillHere } = usePageMoves()

  return async (isPermitted: boolean) => {
    try {
      await useLocationStore().updateLocation({ force: true })
    }
    catch (error) {
      console.error('获取位置失败:', error)
      ifStillHere(() => isPermitted ? queueToast('请检查系统定位服务是否开启') : explainPermission())
    }
  }
}
