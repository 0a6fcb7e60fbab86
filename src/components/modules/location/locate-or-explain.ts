import { queueToast } from '@/constants/common'
import { useLocationStore } from '@/store/modules/location'

/** For who taps for it: locates the phone, or says what is in the way. */
export async function locateOrExplain({ isPermitted, explainPermission }: { isPermitted: boolean, explainPermission: () => void }) {
  try {
    await useLocationStore().updateLocation({ force: true })
  }
  catch (error) {
    console.error('获取位置失败:', error)
    if (isPermitted)
      queueToast('请检查系统定位服务是否开启')
    else
      explainPermission()
  }
}
