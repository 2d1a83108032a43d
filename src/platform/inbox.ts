import { dropMessages, showMessage } from './messages'
import { receivePush, type PushNote } from './push'
import { createSocket } from './sockets'
import { copyText, deviceId } from './system'

/** What the phone's network delivers: text messages and the app's push messages. */
type Delivery = { kind: 'sms'; text: string } | ({ kind: 'push' } & PushNote) | { kind: 'over'; about: string }

let isOpen = false

/** Gives the phone its id in the network: not before its user has agreed, or wants something that comes this way. */
export function openInbox() {
  if (isOpen) return
  isOpen = true
  deviceId()
  createSocket({
    url: () => location.origin.replace(/^http/, 'ws') + '/phone/inbox',
    onFrame(frame) {
      const delivery = frame as Delivery | undefined
      if (!delivery) return
      if (delivery.kind === 'sms') receiveText(delivery.text)
      else if (delivery.kind === 'over') dropMessages(delivery.about)
      else receivePush(delivery)
    },
    attempts: Infinity,
  }).open()
}

function receiveText(text: string) {
  const [code] = /\d{4,}/.exec(text) ?? []
  const open = () => {
    if (code) void copyText(code, '验证码已复制')
  }
  showMessage({ title: '短信', text, hint: code ? '点按复制验证码' : '现在', open })
}
