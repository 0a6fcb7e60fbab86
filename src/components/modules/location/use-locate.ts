import { queueToast } from '@/constants/common'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useLocationStore } from '@/store/modules/location'

/** Locates the phone, or says what is in the way to who still waits for it: without a signal that may take more than a minute. */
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
