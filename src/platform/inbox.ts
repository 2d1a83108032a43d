import { removeMessages, shownSubjects, showMessage } from './messages'
import { notifiedSubjects } from './notifications'
import { receivePush, type PushMessage } from './push'
import { onAppShow } from './runtime'
import { createSocket } from './sockets'
import { copyText, deviceId } from './system'

/**
 * A frame from the simulated phone network. "over" removes the push message about a subject, as the user has read it on
 * another phone, for example.
 */
type Delivery =
  { kind: 'sms'; text: string } | ({ kind: 'push'; id: string } & PushMessage) | { kind: 'over'; about: string }

const socket = createSocket({
  url: () => location.origin.replace(/^http/, 'ws') + '/phone/inbox',
  onOpen: () => void requestPushes(),
  onFrame(frame) {
    const delivery = frame as Delivery | undefined
    if (!delivery) return
    if (delivery.kind === 'sms') receiveText(delivery.text)
    else if (delivery.kind === 'over') removeMessages(delivery.about)
    else confirmPush(delivery)
  },
  maxAttempts: Infinity,
})

/** Connects to the simulated phone network, which delivers SMS and push messages. */
export function openInbox() {
  deviceId()
  socket.open()
}

/** Requests the push messages that the app hasn't shown yet, and the removal of those that are over. */
export async function requestPushes() {
  socket.send({ shown: [...shownSubjects(), ...(await notifiedSubjects())] })
}
onAppShow(() => void requestPushes())

/** Messages whose confirmation may have been lost. They arrive again, but aren't shown twice. */
const receivedIds = new Set<string>()
function confirmPush({ id, ...message }: PushMessage & { id: string }) {
  const outcome = receivedIds.has(id) ? 'received' : receivePush(message)
  if (outcome === 'received') receivedIds.add(id)
  if (outcome) socket.send({ [outcome]: [id] })
}

function receiveText(text: string) {
  const [code] = /\d{4,}/.exec(text) ?? []
  const open = () => {
    if (code) void copyText(code, '验证码已复制')
  }
  showMessage({ title: '短信', text, hint: code && '点按复制验证码', open })
}
