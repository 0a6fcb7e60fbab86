import { queueToast } from '@/constants/common'
import { settings } from '@/constants/settings'
import { isApp } from '@/platform/build'
import { isWechatInstalled, openWechatCustomerService } from '@/platform/wechat'

export async function openCustomerService({
  corpId = settings.customerServiceCorpId,
  customerUrl = settings.customerServiceUrl,
} = {}): Promise<void> {
  if (!isWechatInstalled())
    return queueToast('请先安装微信客户端')
  await openWechatCustomerService({ corpId, url: customerUrl })
    .catch(error => console.error(isApp ? 'App 打开客服失败:' : '小程序打开客服失败:', error))
}
