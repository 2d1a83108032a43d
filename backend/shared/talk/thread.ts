import type { ThreadMessage } from 'contract/vq/support'
import { isClearNeed, plainHelpFor } from '../../help'
import { isFollowUp } from '../../help/follow-ups'
import { Refusal } from '../request/area'
import { delayedJob } from '../time/jobs'
import { validText } from '../request/validation'
import type { Person } from '../request/people'
import { asSideEffect, table, type Row } from '../store'
import { timeText } from '../time/times'

export interface ThreadEntry extends Row {
  /** The kind of thread and the id of the user, separated by a space. */
  thread: string
  personId: string
  fromStaff: boolean
  text: string
  picture: string
  /** The kind of card, for entries that the page shows as a card. */
  card?: number
  /** Whether the user has read it. Only used for entries of the staff. */
  read: boolean
}
const entries = table<ThreadEntry>('thread_entries', 'thread', 'personId')

export const threadMessage = (
  { text, picture, fromStaff, createdAt }: ThreadEntry,
  { header }: Person,
): Omit<ThreadMessage, 'type' | 'tupian'> & { tupian: 0 | 1 } => ({
  header,
  content: picture || text,
  status: fromStaff ? 1 : 0,
  tupian: picture ? 1 : 0,
  times: timeText(createdAt).slice(0, 16),
})

const MAX_LENGTH = 500
const ANSWER_DELAY_MS = 8_000
const ANSWER =
  '您好，您的留言已保存，但这里没有工作人员，不会有人回复或处理。遇到消费纠纷，可以拨打12315；遇到危险或诈骗，请拨打110。'

type StaffText = Pick<ThreadEntry, 'text' | 'card'>
const CALL_NOW = '这里没有工作人员，请马上打电话求助。'
/** How long a vague message such as "我被困住了" or "打不通" is about the emergency of the last answer. */
const SAME_EMERGENCY_MS = 3600_000
/** Returns whom to call if the user's messages since the last answer tell of an emergency. */
function urgentAnswer(thread: ThreadEntry[]): StaffText | undefined {
  const last = thread.findLastIndex(({ fromStaff }) => fromStaff)
  const { text: lastAnswer = '', createdAt = 0 } = thread[last] ?? {}
  const unanswered = thread.slice(last + 1)
  const said = unanswered.map(({ text, card }) => (card ? '' : text)).join('。')
  const help = plainHelpFor(said)
  const isVague = help ? !isClearNeed(said) : isFollowUp(said)
  const isSame = isVague && lastAnswer.endsWith(CALL_NOW) && Date.now() - createdAt < SAME_EMERGENCY_MS
  if (isSame) return { text: lastAnswer }
  return help ? { text: `${help}\n\n${CALL_NOW}` } : undefined
}

const preparedAnswers = new Map<string, (question: ThreadEntry) => StaffText | undefined>()
const answer = delayedJob<string>('thread answer', (id) => {
  const question = entries.get(id)
  if (!question) return
  const { thread, personId } = question
  const all = entries.find({ thread })
  if (all.at(-1)!.fromStaff) return
  const preparedAnswer = urgentAnswer(all) ?? preparedAnswers.get(thread.slice(0, -personId.length - 1))?.(question)
  entries.add({ thread, personId, fromStaff: true, text: ANSWER, picture: '', read: false, ...preparedAnswer })
})

/** Users' conversations with the staff of a mini-app. Questions are answered automatically after a few seconds. */
export function thread(kind: string, preparedAnswer?: (question: ThreadEntry) => StaffText | undefined) {
  if (preparedAnswer) preparedAnswers.set(kind, preparedAnswer)
  const key = (personId: string) => `${kind} ${personId}`
  const list = (personId: string) => entries.find({ thread: key(personId) })
  const unread = (personId: string) => entries.find({ thread: key(personId), fromStaff: true, read: false })
  return {
    list,
    hasAnswer: (personId: string) => unread(personId).length > 0,
    markRead(personId: string) {
      asSideEffect(() => unread(personId).forEach(({ id }) => entries.change(id, { read: true })))
    },
    /** Adds a greeting from the staff to an empty thread. */
    greet(me: Person, greeting: StaffText) {
      if (entries.first({ thread: key(me.id) })) return
      const entry = { thread: key(me.id), personId: me.id, picture: '', read: true, fromStaff: true, ...greeting }
      asSideEffect(() => entries.add(entry))
    },
    reply(me: Person, text: string) {
      entries.add({ thread: key(me.id), personId: me.id, text, picture: '', read: true, fromStaff: true })
    },
    send(me: Person, { picture = '', card, ...said }: { text?: unknown; picture?: string; card?: number }) {
      const text = validText(said.text, MAX_LENGTH)
      if (!text && !picture) throw new Refusal('请输入内容')
      const before = list(me.id).at(-1)
      const draft = { thread: key(me.id), personId: me.id, text, picture, card }
      const entry = entries.add({ ...draft, fromStaff: false, read: false })
      if (urgentAnswer(list(me.id))) answer(entry.id, 0)
      else if (!before || before.fromStaff) answer(entry.id, ANSWER_DELAY_MS)
      return entry
    },
  }
}
