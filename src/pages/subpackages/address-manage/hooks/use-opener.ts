import { onLoad } from '@dcloudio/uni-app'

/** The page host's pages have this method, but its types lack it. */
interface OpenedPage {
  getOpenerEventChannel?: () => Partial<UniApp.EventChannel> | undefined
}

/**
 * Sends answers to the page that opened this one, which listens through `openPage`. Both name the same `Answers`:
 * `openPage<MapAnswers>(url, { click: place => … })` there, `useOpener<MapAnswers>()` here.
 */
export function useOpener<Answers extends object>() {
  let channel: Partial<UniApp.EventChannel> | undefined

  onLoad(() => {
    // Read now: in the browser, a page that opens another one gets a new channel, which nobody listens to.
    const [page] = getCurrentPages<OpenedPage>().slice(-1)
    channel = page?.getOpenerEventChannel?.()
  })

  /** Sends an answer. Returns false if no page can receive it. */
  function answer<Name extends keyof Answers & string>(name: Name, ...payload: Answers[Name] extends void ? [] : [Answers[Name]]) {
    channel?.emit?.(name, ...payload)
    return Boolean(channel?.emit)
  }

  return { answer }
}
