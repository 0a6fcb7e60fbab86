import { isSimulated } from './build'

/** The event of a web view whose page has posted to the app. `data` is a list of messages, often with only one. */
export interface WebMessageEvent {
  detail: { data: unknown[] }
}

/**
 * Listens to the page in a web view. Returns a function that stops listening. Only a browser needs this, because the
 * page posts to the window there. On phones, the web view itself raises the event.
 */
export function onWebMessage(listener: (event: WebMessageEvent) => void): () => void {
  if (!isSimulated)
    return () => {}
  const take = ({ data }: MessageEvent) => {
    if (data?.toApp)
      listener({ detail: { data: [data.toApp] } })
  }
  window.addEventListener('message', take)
  return () => window.removeEventListener('message', take)
}
