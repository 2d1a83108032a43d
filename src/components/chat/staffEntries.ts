import type { ThreadMessage } from 'records/thread'
import type { ThreadEntry } from './service-thread.vue'

/** What a backend keeps of an exchange with the staff, as `service-thread` draws it. */
export const staffEntries = (messages: ThreadMessage[], staffFace: string): ThreadEntry[] =>
  messages.map(({ id, status, tupian, content, times: label, header }) => {
    const mine = Number(status) === 0
    const entry = { id, mine, label, face: mine ? header : staffFace }
    return Number(tupian) === 1 ? { ...entry, picture: content } : { ...entry, text: content }
  })
