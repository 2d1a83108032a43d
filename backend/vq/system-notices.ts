/*
 * Lists the user's latest 100 notices in this area, with times cut to the minute, and marks those
 * as read whose ids a page sends back.
 */
import type { SystemNotice } from 'contract/vq/notices'
import { area } from '../shared/request/area'
import { notices } from '../shared/talk/notices'
import { timeText } from '../shared/time/times'

const { route } = area('vq')

route('GET message/searchByMid', ({ me }) =>
  notices
    .find({ personId: me.id, area: 'vq' }, { newest: true, limit: 100 })
    .map(({ id, text, createdAt }): SystemNotice => ({ id, text, time: timeText(createdAt).slice(0, 16) })),
)
route('POST message/updateIssurTrue', ({ me, data }) => {
  const readIds = Array.isArray(data.params) ? data.params.map(String) : []
  // Goes through the user's own unread notices, so foreign or unknown ids have no effect.
  for (const { id } of notices.find({ personId: me.id, area: 'vq', read: false }))
    if (readIds.includes(id)) notices.change(id, { read: true })
})
