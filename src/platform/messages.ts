import { h, render, shallowReactive } from 'vue'
import MessageDrawer from './MessageDrawer.vue'
import { closeNotifications } from './notifications'

export interface Message {
  title: string
  text: string
  /** What a tap does. Shown in the banner instead of the time. */
  hint?: string
  /** When it arrived, in ms. */
  at: number
  /** When it was sent, in ms, if it may have waited for the phone. */
  sentAt?: number
  /** The subject, such as the id of an order. The newest message about it replaces the earlier one. */
  about?: string
  /** Set if the message should disappear when the session ends. */
  personal?: true
  open(): void
}
const messages = shallowReactive<Message[]>([])
let isDrawerRendered = false

export function showMessage(message: Omit<Message, 'at'>) {
  if (message.about) removeMessages(message.about)
  messages.unshift({ ...message, at: Date.now() })
  if (!isDrawerRendered)
    render(h(MessageDrawer, { messages }), document.body.appendChild(document.createElement('div')))
  isDrawerRendered = true
}

/** The subjects of the shown messages. */
export const shownSubjects = () => messages.flatMap(({ about }) => about ?? [])
export function removeMessages(about: string) {
  removeWhere((message) => message.about === about)
  void closeNotifications(about)
}
export function removePersonalMessages() {
  removeWhere((message) => Boolean(message.personal))
  void closeNotifications()
}
function removeWhere(isRemoved: (message: Message) => boolean) {
  const others = messages.filter((message) => !isRemoved(message))
  if (others.length < messages.length) messages.splice(0, Infinity, ...others)
}
