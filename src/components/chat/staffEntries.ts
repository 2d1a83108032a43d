/*
 * Maps support messages to thread entries in their order, with the index as `id` and the content
 * as a picture or text, depending on `tupian`.
 */
import type { ThreadMessage } from 'contract/vq/support'
import type { ThreadEntry } from './service-thread.vue'

export const staffEntries = (messages: Omit<ThreadMessage, 'type'>[], staffFace: string): ThreadEntry[] =>
  messages.map(({ status, tupian, content, times: label, header }, id) => {
    const mine = Number(status) === 0
    const entry = { id, mine, label, face: mine ? (header ?? '') : staffFace }
    return Number(tupian) === 1 ? { ...entry, picture: content } : { ...entry, text: content }
  })
