import { queueToast } from '@/constants/common'
import { saveToAlbum } from '@/platform/album'
import { usePermissionStore } from '@/store/modules/permission'

/** Shows a picture alone; a long press offers to keep it. */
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
  try {
    await saveToAlbum(url)
    queueToast('保存成功')
  }
  catch (error) {
    console.error(error)
    const permission = usePermissionStore()
    if (permission.wasRefused('album'))
      permission.navigateToAppSettings()
  }
}
