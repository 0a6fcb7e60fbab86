import { gradient, sign, svg } from './draw'

/** The sign in white on a disc. */
function disc(name: string, from: string, to: string) {
  return () => svg(84, 84, `<defs>${gradient('disc', from, to)}</defs><circle cx="42" cy="42" r="42" fill="url(#disc)"/>${sign(name, 42, 42, 46, '#fff')}`)
}

/** The corner of a card: a mark in a triangle. */
function corner(colour: string) {
  return () => svg(64, 64, `<path d="M64 0v64L0 64z" fill="${colour}"/>${sign('check-line', 43, 45, 30, '#fff')}`)
}

/** Pictures for the customer service, the messages and the help centre. */
export const SERVICE_PICTURES: Record<string, () => string> = {
  'qorapp/imgs/message-center/orderMessages.png': disc('truck-fill', '#00A078', '#005A46'),
  'qorapp/imgs/message-center/accountNotifications.png': disc('user-3-fill', '#5AA9E6', '#1C6DB8'),
  'qorapp/imgs/message-center/marketingMessages.png': disc('gift-fill', '#FF9A4E', '#E8590C'),
  'qorapp/imgs/message-center/systemMessages.png': disc('notification-fill', '#9AA7B8', '#5D6B7D'),
  'xcx/messages/service.png': disc('headphone-fill', '#7C6FE0', '#4B3DB8'),
  'qorapp/imgs/order/order_selected_v2.png': corner('#005A46'),
  'qorapp/imgs/order/order_unselected.png': corner('#DDDDDD'),
}
