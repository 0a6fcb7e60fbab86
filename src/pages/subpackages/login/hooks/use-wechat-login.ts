import { onMounted, ref } from 'vue'
import { queueToast } from '@/constants/common'
import { authorizeByWechat, getWechatErrorCode, isWechatInstalled } from '@/platform/wechat'
import { useUserStore } from '@/store/modules/user'
import { leaveLogin } from '../leave-login'

const NOT_INSTALLED = '请先安装微信客户端'
/** The error codes for a phone without WeChat. */
const MISSING_CODES = ['-8', '-1002']

export function useWechatLogin() {
  const isInstalled = ref(false)
  onMounted(() => isInstalled.value = isWechatInstalled())

  async function wechatLogin() {
    if (!isWechatInstalled()) {
      queueToast(NOT_INSTALLED)
      return
    }
    try {
      await useUserStore().login({ code: await authorize() }, 'wechat')
      leaveLogin('wechat')
    }
    catch (error) {
      console.error(error)
      throw new Error('微信登录失败')
    }
  }

  return { isInstalled, wechatLogin }
}

async function authorize() {
  try {
    return await authorizeByWechat()
  }
  catch (error) {
    if (MISSING_CODES.includes(getWechatErrorCode(error)))
      queueToast(NOT_INSTALLED)
    throw error
  }
}
