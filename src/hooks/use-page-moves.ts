import { onHide, onShow } from '@dcloudio/uni-app'
import { onUnmounted } from 'vue'
import { closePages, openPage, replacePage } from '@/utils/navigation'

interface Delay {
  /** Milliseconds to wait first, for a toast to be read. */
  after?: number
}

/**
 * How a page moves on after an answer or a while: only while it is on top. What comes while another page lies above
 * it happens when it shows again, and nothing happens once it has closed.
 */
export function usePageMoves() {
  let isOnTop = true
  let isClosed = false
  let waiting: (() => unknown)[] = []

  function whenOnTop(move: () => unknown, { after = 0 }: Delay = {}) {
    if (isClosed)
      return
    if (after)
      setTimeout(whenOnTop, after, move)
    else if (isOnTop)
      move()
    else
      waiting.push(move)
  }

  function resume() {
    isOnTop = true
    const moves = waiting
    waiting = []
    moves.forEach(move => whenOnTop(move))
  }

  async function openAbove(url: string) {
    isOnTop = false
    if (!await openPage(url))
      resume()
  }

  onShow(resume)
  onHide(() => void (isOnTop = false))
  onUnmounted(() => isClosed = true)

  return {
    whenOnTop,
    /** Goes back once, however often it is called. */
    goBack: (delay?: Delay) => whenOnTop(closePages, delay),
    replaceBy: (url: string, delay?: Delay) => whenOnTop(() => replacePage(url), delay),
    open: (url: string, delay?: Delay) => whenOnTop(() => openAbove(url), delay),
  }
}
