import { getTopPage } from '@/utils/current-page'
import { inTime } from '@/utils/in-time'
import { stillWanted } from '@/utils/late-answers'
import { oneAtATime } from '@/utils/one-at-a-time'
import { shareMiniProgramToChat } from '@/utils/wechat-share'

/** A card to send into WeChat: what it shows, and the page of the mini program that it opens. */
export interface ShareCard {
  name?: string
  image?: string
  path: string
  /** Draws a picture for the card. If that fails or takes too long, `image` is sent instead. */
  getImage: () => Promise<string | undefined>
}

const POSTER_TIME = 20_000

/** Returns a function that sends a card from the phone app into WeChat. It returns whether the card was sent. */
export function useShareTap() {
  const once = oneAtATime()

  // Ignores further taps while a card is drawn: the customer doesn't see that this takes a while, and may tap again.
  return (card: ShareCard) => once('share', async () => {
    const isHere = stillWanted(getTopPage)
    const poster = await inTime(card.getImage(), POSTER_TIME, '分享图片生成超时').catch(console.error)
    return isHere() && shareMiniProgramToChat({ title: card.name ?? '', imageUrl: poster || card.image || '', path: card.path })
  })
}
