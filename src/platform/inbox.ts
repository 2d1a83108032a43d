import { removeMessages, showMessage } from './messages'
import { receivePush, type PushMessage } from './push'
import { createSocket } from './sockets'
import { copyText, deviceId } from './system'

/**
 * A frame from the simulated phone network. "over" removes the push messages about a record, such as an order, as its
 * state has changed since then.
 */
type Delivery = { kind: 'sms'; text: string } | ({ kind: 'push' } & PushMessage) | { kind: 'over'; about: string }

let isOpen = false

/** Connects to the simulated phone network, which delivers SMS and push messages. */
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
      else if (delivery.kind === 'over') removeMessages(delivery.about)
      else receivePush(delivery)
    },
    maxAttempts: Infinity,
  }).open()
}

function receiveText(text: string) {
  const [code] = /\d{4,}/.exec(text) ?? []
  const open = () => {
    if (code) void copyText(code, '验证码已复制')
  }
  showMessage({ title: '短信', text, hint: code ? '点按复制验证码' : '现在', open })
}
