import { isSimulated } from './build'

/** What a web page has posted to the app; the first entry is the message. */
export interface WebMessageEvent {
  detail: { data: unknown[] }
}

/** On phones the web view itself raises this event; in a browser its page posts to the window. The result stops listening. */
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
