import { dropMessages, showMessage } from './messages'
import { receivePush, type PushNote } from './push'
import { openSocket } from './sockets'
import { copyText, deviceId } from './system'

/** What the phone's network delivers: text messages and the app's push messages. */
type Delivery = { kind: 'sms'; text: string } | ({ kind: 'push' } & PushNote) | { kind: 'over'; about: string }

const WAIT = 3000
let isOpen = false

/** Gives the phone its id in the network: not before its user has agreed, or wants something that comes this way. */
export function openInbox() {
  if (isOpen) return
  isOpen = true
  deviceId()
  openSocket({
    url: location.origin.replace(/^http/, 'ws') + '/phone/inbox',
    onFrame(text) {
      const delivery = JSON.parse(text) as Delivery
      if (delivery.kind === 'sms') receiveText(delivery.text)
      else if (delivery.kind === 'over') dropMessages(delivery.about)
      else receivePush(delivery)
    },
    retry: { tries: Infinity, wait: WAIT },
  })
}

function receiveText(text: string) {
  const [code] = /\d{4,}/.exec(text) ?? []
  const open = () => {
    if (code) void copyText(code, '验证码已复制')
  }
  showMessage({ title: '短信', text, hint: code ? '点按复制验证码' : '现在', open })
}
