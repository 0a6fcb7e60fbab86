import { isAndroid } from '@/platform/build'
import { getPermissionExplanations } from '@/platform/permission-explanations'

const tip = (title: string, text: string) => `<h4 style="font-size:20px">${title}</h4><font color="#333333">${text}</font>`

const CAMERA = tip('相机权限说明', '我们需要访问您的相机，以便您拍摄照片用于售后服务，或扫码绑定实体卡。')
const ALBUM = tip('访问相册权限说明', '我们需要访问您的照片库，以便您选择头像，或保存图片和视频。')
const LOCATION = tip('获取位置权限', '我们需要获取您的位置信息，以便为您选择距离最近的门店，为您提供产品服务。')

const TIPS = {
  'android.permission.CAMERA': CAMERA,
  'android.permission.READ_EXTERNAL_STORAGE': ALBUM,
  'android.permission.WRITE_EXTERNAL_STORAGE': ALBUM,
  'android.permission.READ_MEDIA_IMAGES': ALBUM,
  'android.permission.ACCESS_COARSE_LOCATION': LOCATION,
  'android.permission.ACCESS_FINE_LOCATION': LOCATION,
}

/** Makes the phone show why the app needs a permission while Android asks the customer for it. */
export function registerPermissionTips() {
  if (!isAndroid())
    return
  const explanations = getPermissionExplanations()
  explanations.setTips(TIPS)
  explanations.addListener({
    onRequest: permissions => console.log('permission request', permissions),
    onConfirm() {},
    onComplete() {},
  })
}

export function unregisterPermissionTips() {
  if (isAndroid())
    getPermissionExplanations().removeListener()
}
