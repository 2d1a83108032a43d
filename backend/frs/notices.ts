/*
 * Lists a person's notices for one area and counts the unread ones. Fetching a page has a side
 * effect: the notices on it no longer count as unread afterwards, while those on other pages still
 * do.
 */
import { area, pagination, Refusal } from '../shared/request/area'
import { notices } from '../shared/talk/notices'
import { timeText } from '../shared/time/times'

const { route } = area('frs')

const areas = ['frs', 'zvra', 'dvq'] as const
/**
 * Searching the list also narrows the unknown value to one of its three names, and refuses others.
 */
function areaOf(platform: unknown) {
  const supportedArea = areas.find((area) => area === platform)
  if (!supportedArea) throw new Refusal('通知类型不存在')
  return supportedArea
}

/** Lists the caller's notices in business, medicine or education, and marks the returned ones as read. */
route('GET notice/my/page', ({ me, data }) => {
  const filter = { personId: me.id, area: areaOf(data.platformType) }
  const rows = notices.find(filter, { newest: true, ...pagination(data) })
  // Notices that were already read aren't written again.
  for (const { id, read } of rows) if (!read) notices.change(id, { read: true })
  const list = rows.map(({ id, title, text, createdAt }) => ({
    id,
    title,
    content: text,
    createTime: timeText(createdAt),
  }))
  return { list, total: notices.count(filter) }
})
route('GET notice/my/unreadCount', ({ me, data }) =>
  notices.count({ personId: me.id, area: areaOf(data.platformType), read: false }),
)
