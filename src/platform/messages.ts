import { h, render, shallowReactive } from 'vue'
import MessageDrawer from './MessageDrawer.vue'

/** Something that has arrived on the phone, for this app or by text message. */
export interface Message {
  title: string
  text: string
  /** What a tap does. */
  hint: string
  at: Date
  /** The id of what it tells of, if that may be over before it is read. */
  about?: string
  /** For whoever is logged in, and nobody after them. */
  personal?: true
  open(): void
}
const MOST_KEPT = 20
const messages = shallowReactive<Message[]>([])
let drawn = false

/** Shows a message as a banner from the top of the screen and keeps it in the drawer behind the banner. */
export function showMessage(message: Omit<Message, 'at'>) {
  messages.unshift({ ...message, at: new Date() })
  messages.splice(MOST_KEPT)
  if (!drawn) render(h(MessageDrawer, { messages }), document.body.appendChild(document.createElement('div')))
  drawn = true
}

/** What they tell of is over. */
export const dropMessages = (about: string) => drop((message) => message.about === about)
/** Whoever they were for has left. */
export const dropPersonal = () => drop((message) => Boolean(message.personal))
function drop(isOver: (message: Message) => boolean) {
  const others = messages.filter((message) => !isOver(message))
  if (others.length < messages.length) messages.splice(0, Infinity, ...others)
}
