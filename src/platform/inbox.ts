import { lineBack } from './line'
import { dropMessages, showMessage } from './messages'
import { receivePush, type PushNote } from './push'
import { connectSocket, type Socket } from './sockets'
import { copyText, deviceId } from './system'

/** What the phone's network delivers: text messages and the app's push messages. */
type Delivery = { kind: 'sms'; text: string } | ({ kind: 'push' } & PushNote) | { kind: 'over'; about: string }

const RETRY_AFTER = 3000
let socket: Socket | undefined

/** Gives the phone its id in the network: not before its user has agreed, or wants something that comes this way. */
export function openInbox() {
  if (socket) return
  deviceId()
  socket = connectSocket(location.origin.replace(/^http/, 'ws') + '/phone/inbox', {
    message(text) {
      const delivery = JSON.parse(text) as Delivery
      if (delivery.kind === 'sms') receiveText(delivery.text)
      else if (delivery.kind === 'over') dropMessages(delivery.about)
      else receivePush(delivery)
    },
    close() {
      socket = undefined
      void lineBack().then(() => setTimeout(openInbox, RETRY_AFTER))
    },
  })
}

function receiveText(text: string) {
  const [code] = /\d{4,}/.exec(text) ?? []
  const open = () => {
    if (code) void copyText(code, '验证码已复制')
  }
  showMessage({ title: '短信', text, hint: code ? '点按复制验证码' : '现在', open })
}
