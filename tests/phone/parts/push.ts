import type { Done, Part, Phone } from '../phone'

export function push({ answers, events, windows }: Phone): Part {
  return {
    plus: {
      push: {
        getClientInfo: () => ({ clientid: 'push-1' }),
        addEventListener(event: 'click' | 'receive', listener: Done) {
          events.addEventListener(`push-${event}`, message => listener(message ?? {}))
          if (event === 'click' && answers.get('start') === '推送消息')
            setTimeout(listener, 0, {})
        },
        createMessage(content: string, payload: unknown, { title }: { title: string }) {
          windows.say(`${title}\n${content}`)
          // An iPhone reports the app's own notification as another received message.
          events.raise('push-receive', { title, content, payload })
        },
      },
    },
  }
}
