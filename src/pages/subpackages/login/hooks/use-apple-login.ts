import { findAppleSignIn } from '@/platform/apple-login'
import { useUserStore } from '@/store/modules/user'
import { leaveLogin } from '../leave-login'

export function useAppleLogin() {
  async function appleLogin() {
    try {
      await useUserStore().login(await authorize(), 'apple')
      leaveLogin('apple')
    }
    catch (error) {
      console.error(error)
      throw new Error('登录失败')
    }
  }

  return { appleLogin }
}

async function authorize() {
  const service = await findAppleSignIn()
  if (!service)
    throw new Error('当前系统不支持苹果登录')
  // Otherwise the system answers with the former credential.
  await service.signOut().catch(console.error)

  const { authorizationCode, identityToken } = await service.signIn().catch((error) => {
    console.error(error)
    throw new Error('Apple登录授权失败')
  })
  if (!authorizationCode || !identityToken)
    throw new Error('认证信息获取失败')
  return { authorizationCode, identityToken }
}
