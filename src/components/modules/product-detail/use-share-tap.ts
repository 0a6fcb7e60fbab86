import { getTopPage } from '@/utils/current-page'
import { inTime } from '@/utils/in-time'
import { stillWanted } from '@/utils/late-answers'
import { oneAtATime } from '@/utils/one-at-a-time'
import { shareMiniProgramToChat } from '@/utils/wechat-share'

/** What a card that is sent into WeChat shows, and the page that it opens there. */
export interface ShareCard {
  name?: string
  image?: string
  path: string
  /** Draws a picture made for the card; without one `image` is sent. */
  getImage: () => Promise<string | undefined>
}

const POSTER_TIME = 20_000

/** Sends the card from the phone app; tells whether it went out. */
export function useShareTap() {
  const once = oneAtATime()

  // Drawing may take a while that nothing shows: who taps again means the same card.
  return (card: ShareCard) => once('share', async () => {
    const isHere = stillWanted(getTopPage)
    const poster = await inTime(card.getImage(), POSTER_TIME, '分享图片生成超时').catch(console.error)
    return isHere() && shareMiniProgramToChat({ title: card.name ?? '', imageUrl: poster || card.image || '', path: card.path })
  })
}
