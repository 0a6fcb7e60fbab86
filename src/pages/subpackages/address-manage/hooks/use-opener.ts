import { onLoad } from '@dcloudio/uni-app'

/** The host's pages have it; its types forgot it. */
interface OpenedPage {
  getOpenerEventChannel?: () => Partial<UniApp.EventChannel> | undefined
}

/**
 * What a page answers the one that opened it, which listens through `openPage`. Both name the same `Answers`:
 * `openPage<MapAnswers>(url, { click: place => … })` there, `useOpener<MapAnswers>()` here.
 */
export function useOpener<Answers extends object>() {
  let channel: Partial<UniApp.EventChannel> | undefined

  onLoad(() => {
    // In the browser a page that has opened another gets a new channel, which nobody listens to.
    const [page] = getCurrentPages<OpenedPage>().slice(-1)
    channel = page?.getOpenerEventChannel?.()
  })

  /** False when no page can hear it. */
  function answer<Name extends keyof Answers & string>(name: Name, ...payload: Answers[Name] extends void ? [] : [Answers[Name]]) {
    channel?.emit?.(name, ...payload)
    return Boolean(channel?.emit)
  }

  return { answer }
}
