import { ref } from 'vue'
import { getBoostMiniProgramCode } from '@/api/boost'
import { downloadForDrawing } from '@/platform/picture-file'
import { newestWanted } from '@/utils/late-answers'

const WIDTH = 141

/** The mini program's code that friends scan on a poster. */
export function useShareImage() {
  /** The code's file on the phone; empty until it is loaded. */
  const miniCodeImg = ref('')
  const ask = newestWanted()
  let wantedId: string | number | undefined
  let isLoading = false

  /** Loads the code for an invitation. Never rejects, because the poster itself shows that its code is missing. */
  async function getMiniCodeImage(invitationId: string | number) {
    const isWanted = ask()
    // Removes another invitation's code, because friends who scan it would get to that invitation.
    if (invitationId !== wantedId)
      miniCodeImg.value = ''
    wantedId = invitationId
    isLoading = true
    try {
      const url = await getBoostMiniProgramCode({ boost_invite_id: invitationId, width: WIDTH })
      const file = await downloadForDrawing(url)
      if (isWanted())
        miniCodeImg.value = file
    }
    catch (error) {
      console.error('小程序码获取失败:', error)
    }
    if (isWanted())
      isLoading = false
  }

  /** Loads the code again after a failure, if the customer waits for it. */
  function retryMiniCode() {
    if (!isLoading && wantedId !== undefined)
      getMiniCodeImage(wantedId)
  }

  return { miniCodeImg, getMiniCodeImage, retryMiniCode }
}
