import type { Done, Part, Phone } from '../phone'
import { escape } from 'es-toolkit'

interface Sheet {
  title?: string
  cancel: string
  buttons: { title: string }[]
}

/** Toasts, dialogs and action sheets. */
export function nativeUi({ windows }: Phone): Part {
  let toast = { close() {} }
  const say = (text: string) => toast = windows.say(text)
  const hide = () => toast.close()

  /** Shows the current picture on the whole screen until a tap. */
  function previewImage(urls: string[], { current = 0 } = {}) {
    const close = windows.show(`<img alt="大图" src="${escape(urls[current])}" data-tap="close" style="width:100vw;height:100vh;background:#000;object-fit:contain">`, { close: () => close() })
  }

  return {
    plus: {
      nativeUI: {
        toast: say,
        closeToast: hide,
        previewImage,
        showWaiting: say,
        closeWaiting: hide,
        confirm: (text: string, done: Done<{ index: number }>, title: string, buttons: string[]) =>
          windows.ask({ title, text, buttons }, index => done({ index })),
        prompt: (text: string, done: Done<{ index: number, value?: string }>, title: string, placeholder: string, buttons: string[]) =>
          windows.ask({ title, text, placeholder, buttons }, (index, value) => done({ index, value })),
        actionSheet: ({ title, cancel, buttons }: Sheet, done: Done<{ index: number }>) =>
          windows.ask({ title, buttons: [cancel, ...buttons.map(({ title }) => title)] }, index => done({ index })),
      },
    },
  }
}
