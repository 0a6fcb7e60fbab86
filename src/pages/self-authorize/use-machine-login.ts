import { onLoad, onPullDownRefresh } from '@dcloudio/uni-app'
import { ref } from 'vue'
import { sceneDecode } from '@/api/common'
import { authorizeMachine, getStoreNameByDevice } from '@/api/machine'
import { queueToast } from '@/constants/common'
import { useMemberPage } from '@/hooks/member/use-member-page'
import { usePageMoves } from '@/hooks/page/use-page-moves'
import { useSubmit } from '@/hooks/page/use-submit'
import { whileLoading } from '@/utils/loading'
import { usePageOptions } from '@/utils/page-options'
import { envelopeOf } from '@/utils/request/answer'

/** Lets a store's self-checkout machine log in as the member, by the code that it shows. */
export function useMachineLogin() {
  const options = usePageOptions()
  const { loginPop, asMember } = useMemberPage()
  const { whenOnTop } = usePageMoves()
  const storeName = ref('')
  const deviceName = ref('')
  let deviceNo = ''
  let ticket = ''

  onLoad(load)
  onPullDownRefresh(async () => {
    await load()
    uni.stopPullDownRefresh()
  })

  async function load() {
    try {
      if (!ticket)
        await readScene()
      await loadMachine()
    }
    catch (error) {
      console.error(error)
    }
  }

  async function readScene() {
    const scene = await sceneDecode<{ deviceNo?: string, ticket?: string }>({ scene: options.scene ?? '' })
    deviceNo = scene.deviceNo ?? ''
    ticket = scene.ticket ?? ''
  }

  async function loadMachine() {
    const machine = await getStoreNameByDevice(deviceNo)
    storeName.value = machine.name ?? ''
    deviceName.value = machine.device_no ?? ''
  }

  async function sendConsent() {
    try {
      await whileLoading(() => authorizeMachine(ticket), '授权中...', { mask: true })
      console.log('授权成功')
    }
    catch (error) {
      queueToast(envelopeOf(error).errmsg || '授权失败')
      throw error
    }
  }

  const { submit, isSending } = useSubmit(sendConsent, () => whenOnTop(showMemberCode))

  return { loginPop, storeName, deviceName, isSending, load, authorize: () => asMember(submit), showMemberCode }
}

function showMemberCode() {
  uni.reLaunch({ url: '/pages/member-pay/index' })
}
