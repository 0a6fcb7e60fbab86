import type { Done, Part, Phone } from '../phone'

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

  return {
    plus: {
      nativeUI: {
        toast: say,
        closeToast: hide,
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
