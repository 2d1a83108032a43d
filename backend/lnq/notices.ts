/*
 * Serves the message centre of the dating app: the list of system notices, the counters for its
 * badges and the account behind the assistant. The notices are those stored under the area "lnq"
 * for the logged-in person. Loading a page of them also marks them as read, which brings the
 * `sysMsg` counter back to zero.
 */
import type { SystemNotice } from 'contract/lnq/notices'
import { area, pagination } from '../shared/request/area'
import { userIdIn } from '../shared/request/people'
import { roles } from '../shared/person/roles'
import { notices } from '../shared/talk/notices'
import { timeText } from '../shared/time/times'
import { serviceAccount } from './advisers'
import { countPending } from './consent'
import { countNew } from './visits'

const { route } = area('lnq')

const OPENS_PROFILE = 3
route('GET msg/page', ({ me, data }) => {
  const match = { personId: me.id, area: 'lnq' } as const
  // Fetches the page before the loop below marks every unread notice as read, including those on
  // other pages.
  const rows = notices.find(match, { newest: true, ...pagination(data) })
  // The app only loads the latest ones, so the red dot would stay.
  for (const { id } of notices.find({ ...match, read: false })) notices.change(id, { read: true })
  const records = rows.map(({ id, title, text, aboutId, createdAt }): SystemNotice => ({
    msgId: id,
    title,
    content: text,
    createDate: timeText(createdAt),
    ...(aboutId && { sendId: userIdIn('lnq', aboutId), msgType: OPENS_PROFILE }),
  }))
  return { records, total: notices.count(match) }
})
// `exchange` and `sysMsg` come after the spread, so they win over counters of the same name from
// `countNew`.
route('GET msg/getMsgCount', ({ me }) => ({
  ...countNew(me.id),
  sysMsg: notices.count({ personId: me.id, area: 'lnq', read: false }),
  exchange: countPending(me.id),
}))

// Type 2 selects the second service account. Any other value, even a missing one, gets the first.
route('POST assistant/message', ({ data }) => ({
  userId: userIdIn('lnq', serviceAccount(Number(data.type) === 2 ? 2 : 1).id),
}))
/** Returns the user's role: "3" for matchmakers, none for others. */
route('POST settled/mySeettled', ({ me }) => (roles.has(me.id, 'matchmaker') ? [{ userType: '3' }] : []))
