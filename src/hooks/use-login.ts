import { storeToRefs } from 'pinia'
import { ref } from 'vue'
import { isApp } from '@/platform/build'
import { loginByPlatform } from '@/store/login'
import { useUserStore } from '@/store/modules/user'
import { openPage } from '@/utils/navigation'

/** The mini program's login card, as the page binds it. */
export interface LoginPop {
  open: () => void
  openPrivacy: () => void
}

const BIND_MOBILE_PAGE = '/pages/subpackages/login/bind-mobile/index?type=new'

export function useLogin() {
  const user = useUserStore()
  const { isLogin, hasUserInfo } = storeToRefs(user)
  const loginPop = ref<LoginPop>()

  /** Brings a guest to the login; does nothing for who is logged in. */
  async function handleLogin() {
    if (user.getIsLoggingOut()) {
      console.warn('[handleLogin] blocked: logout in progress')
      return
    }
    if (isLogin.value) {
      if (!hasUserInfo.value)
        completeLogin()
      return
    }
    try {
      if (!await loginByPlatform())
        loginPop.value?.open()
    }
    catch (error) {
      console.error(error)
      loginPop.value?.openPrivacy()
    }
  }

  /** WeChat's phone-number card does nothing in the phone app. */
  function completeLogin() {
    if (isApp)
      openPage(BIND_MOBILE_PAGE)
    else
      loginPop.value?.open()
  }

  return { loginPop, isLogin, hasUserInfo, handleLogin }
}
