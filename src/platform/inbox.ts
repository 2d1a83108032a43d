import { notify } from './dialogs'
import { connectSocket, type Socket } from './sockets'
import { deviceId } from './system'

/** What the phone's network delivers: text messages and the app's push messages. */
type Delivery =
  { kind: 'sms'; text: string } | { kind: 'push'; title: string; text: string; payload: Record<string, unknown> }

let socket: Socket | undefined
const pushListeners = new Set<(payload: Record<string, unknown>) => void>()
export const onPush = (listener: (payload: Record<string, unknown>) => void) => void pushListeners.add(listener)

export function openInbox() {
  deviceId()
  socket?.close()
  socket = connectSocket(location.origin.replace(/^http/, 'ws') + '/phone/inbox', '', {
    message(text) {
      const delivery = JSON.parse(text) as Delivery
      if (delivery.kind === 'sms') return notify(delivery.text)
      notify(`${delivery.title}：${delivery.text}`)
      pushListeners.forEach((listener) => listener(delivery.payload))
    },
    close: () => setTimeout(openInbox, 3000),
  })
}
