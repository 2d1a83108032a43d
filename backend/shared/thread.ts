/*
 * Keeps the messages between a person and the staff in one table, where a thread is found by a key
 * made of kind and person. A person's message can plan an automatic staff reply, which is stored
 * as an ordinary entry with `fromStaff` set.
 */
import { Refusal } from './area'
import { later } from './later'
import type { Person } from './people'
import { table, type Row } from './store'

export interface ThreadEntry extends Row {
  /** Kind and person. */
  thread: string
  fromStaff: boolean
  text: string
  picture: string
}
const entries = table<ThreadEntry>('thread_entries', 'thread')

const ANSWERED_AFTER = 8_000
const ANSWER = '您好，您反馈的问题我们已经收到，客服会尽快核实处理，感谢您的支持！'

const answer = later<string>('thread answer', (thread) => {
  entries.add({ thread, fromStaff: true, text: ANSWER, picture: '' })
})

/** A person's exchange with the staff of one mini-app, oldest entry first. The first entry since an answer gets one. */
export function thread(kind: string) {
  const key = (personId: string) => `${kind} ${personId}`
  const list = (personId: string) => entries.find({ thread: key(personId) })
  return {
    list,
    say(me: Person, { text = '', picture = '' }: { text?: string; picture?: string }) {
      if (!text.trim() && !picture) throw new Refusal('请输入内容')
      // Read before the new entry is added. Otherwise the last entry would be the new one, and no
      // answer would be planned.
      const before = list(me.id).at(-1)
      const entry = entries.add({ thread: key(me.id), fromStaff: false, text: text.trim(), picture })
      if (!before || before.fromStaff) answer(entry.thread, ANSWERED_AFTER)
      return entry
    },
  }
}
