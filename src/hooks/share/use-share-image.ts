import { ref } from 'vue'
import { getBoostMiniProgramCode } from '@/api/boost'
import { downloadForDrawing } from '@/platform/picture-file'
import { newestWanted } from '@/utils/late-answers'

const WIDTH = 141

/** The mini program's code that friends scan on a poster. */
export function useShareImage() {
  /** Its file on the phone; empty until there is one. */
  const miniCodeImg = ref('')
  const ask = newestWanted()
  let wantedId: string | number | undefined
  let isLoading = false

  /** Never fails: the poster itself tells that its code is missing. */
  async function getMiniCodeImage(invitationId: string | number) {
    const isWanted = ask()
    // The code of another invitation would lead friends there.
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

  /** For who waits for a code whose loading has failed. */
  function retryMiniCode() {
    if (!isLoading && wantedId !== undefined)
      getMiniCodeImage(wantedId)
  }

  return { miniCodeImg, getMiniCodeImage, retryMiniCode }
}
