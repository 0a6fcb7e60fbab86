import { queueToast } from '@/constants/common'
import { keepPicture } from '@/store/keep-picture'
import { usePermissionStore } from '@/store/modules/permission'

/** Shows a picture on the whole screen. After a long press, the customer can save it. */
export function previewWithSave(url: string) {
  uni.previewImage({
    urls: [url],
    longPressActions: {
      itemList: ['保存图片'],
      success: () => void save(url),
    },
  })
}

async function save(url: string) {
  const outcome = await keepPicture(url)
  if (outcome === 'kept')
    queueToast('保存成功')
  if (outcome === 'refused')
    usePermissionStore().navigateToAppSettings()
}
