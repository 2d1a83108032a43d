/*
 * Serves the caller's notices and their feedback thread with the staff. Notices are individual
 * rows that the client marks as read by id, while the thread is marked as read as a whole when it
 * is loaded. The routes reshape stored entries into the field names of the contract.
 */
import type { FamilyFeedback } from 'contract/kvr/notices'
import { area, Reply } from '../shared/request/area'
import { idsFromJson } from '../shared/request/validation'
import { oneOf } from '../shared/store'
import { notices } from '../shared/talk/notices'
import { thread, type ThreadEntry } from '../shared/talk/thread'
import { timeText } from '../shared/time/times'

const { route } = area('kvr')

route('GET message/searchByMid', ({ me }) =>
  notices.find({ personId: me.id, area: 'kvr' }, { newest: true }).map(({ id, read, title, text, createdAt }) => ({
    id,
    flag: read ? 1 : 0,
    text: title ? `${title}\n${text}` : text,
    time: timeText(createdAt),
  })),
)
route('POST message/updateIssurTrue', ({ me, data }) => {
  // The search includes the caller's id, so ids of other people's notices match nothing and stay
  // unchanged.
  for (const { id } of notices.find({ personId: me.id, id: oneOf(idsFromJson(data.params)) }))
    notices.change(id, { read: true })
})

const feedback = thread('family feedback')
const entryText = ({ text: content, createdAt }: ThreadEntry) => ({ content, times: timeText(createdAt).slice(0, 16) })

/** Returns the caller's messages to the staff with the replies to each one, and marks them as read. */
route('GET LiuYan/queryLiuYan', ({ me }) => {
  const messages: (FamilyFeedback & { liuYanList: object[] })[] = []
  // Needs the oldest entry first, because a staff reply goes to the latest user message before it.
  // User, staff, staff, user gives two messages, the first with two replies. A reply before any
  // user message is left out.
  for (const entry of feedback.list(me.id))
    if (!entry.fromStaff) messages.push({ ...entryText(entry), liuYanList: [] })
    else messages.at(-1)?.liuYanList.push(entryText(entry))
  feedback.markRead(me.id)
  return messages.reverse()
})
route('POST LiuYan/addLiuYan', ({ me, data }) => {
  feedback.send(me, { text: data.content })
  return new Reply('留言成功')
})
route('GET LiuYan/issuerTure', ({ me }) => feedback.hasAnswer(me.id))
