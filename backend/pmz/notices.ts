/*
 * Lists a user's notices, marks them as read and removes them. Reading a single one also covers
 * interactions, because their lists give out row ids as `noticeId` too. Marking everything as read
 * and removing touch only the table of notices.
 */
import type { Notice } from 'contract/pmz/notices'
import { area, pagination } from '../shared/request/area'
import { notices } from '../shared/talk/notices'
import { plainHtml } from '../shared/text/html'
import { timeText } from '../shared/time/times'
import { interactions } from './interaction-log'

const { route } = area('pmz')

const MESSAGE = 1
const PLATFORM = 5
/** Values of `jump`, by title of the notice: 3 for articles, 4 for videos. */
const jumps: Record<string, number> = { 新评论: 3, 文章收益: 3, 视频评论: 4, 收到礼物: 4 }

route('GET notice/getAll', ({ me, data }) => {
  const mine = { personId: me.id, area: 'pmz' } as const
  // `jump` is found by the exact title, so a notice whose title is reworded falls back to
  // `PLATFORM`.
  const list = notices
    .find(mine, { newest: true, ...pagination(data) })
    .map(({ id, title, text, read, createdAt }): Notice => ({
      noticeId: id,
      noticeType: MESSAGE,
      jump: jumps[title] ?? PLATFORM,
      ifRead: read ? 1 : 0,
      createTime: timeText(createdAt),
      noticeContent: plainHtml(text),
    }))
  return { list }
})
route('POST notice/readAll', ({ me }) => {
  for (const { id } of notices.find({ personId: me.id, area: 'pmz', read: false })) notices.change(id, { read: true })
})
route('POST notice/readNotice', ({ me, data }) => {
  // With `personId` in the match, the id of another user's row finds nothing and the request has
  // no effect.
  const own = { personId: me.id, id: String(data.noticeId) }
  for (const { id } of notices.find(own)) notices.change(id, { read: true })
  for (const { id } of interactions.find(own)) interactions.change(id, { read: true })
})
route('POST notice/removeById', ({ me, data }) => {
  notices.remove({ personId: me.id, id: String(data.noticeId) })
})
