import type { SystemNotice } from 'records/vq'
import type { Paths } from '../shared/area'
import { notices } from '../shared/notices'
import { timeText } from '../shared/times'

/** What the platform tells a member. */
export function systemNotices({ on }: Paths) {
  on('message/searchByMid', ({ me }) =>
    notices
      .find({ personId: me.id, area: 'vq' }, { newest: true, limit: 100 })
      .map(({ id, text, createdAt }): SystemNotice => ({ id, text, time: timeText(createdAt).slice(0, 16) })),
  )
  on('message/updateIssurTrue', ({ me, data }) => {
    const shown = Array.isArray(data.params) ? data.params.map(String) : []
    for (const { id } of notices.find({ personId: me.id, area: 'vq', read: false }))
      if (shown.includes(id)) notices.change(id, { read: true })
  })
}
