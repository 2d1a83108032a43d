import type { Invitation } from 'contract/kvr/notices'
import { userId } from '@/common/session'
import { t } from '@/common/translator'
import { requsetKvr } from '@/utils/requset'
import { rowsOrEmpty } from '../rows'

/** Requests to become relatives. All other types are invitations to halls. */
export const RELATIVE_TYPE = 11

export const loadInvitations = async (): Promise<Invitation[]> =>
  rowsOrEmpty(await requsetKvr({ url: 'invite/searchList', data: { userid: userId('kvr') } })).rows

/** Returns whether there are unread requests to become relatives, and unread invitations to halls. */
export async function unreadInvitations() {
  const unread = (await loadInvitations().catch(() => [])).filter(({ tixing }) => String(tixing) === '0')
  return {
    relatives: unread.some(({ type }) => Number(type) === RELATIVE_TYPE),
    halls: unread.some(({ type }) => Number(type) !== RELATIVE_TYPE),
  }
}

export function markSeen(rows: Invitation[]) {
  const id = rows.filter(({ tixing }) => String(tixing) === '0').map((row) => row.id)
  if (id.length) void requsetKvr({ url: 'invite/updateList', method: 'GET', data: { id } }).catch(() => undefined)
}

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR
const ageUnits = [
  [360 * DAY, 'relatives.years'],
  [30 * DAY, 'relatives.months'],
  [DAY, 'relatives.days'],
  [HOUR, 'relatives.hours'],
] as const
/** Returns the time since an invitation, such as "3小时前". */
export function ageOf({ createTime }: Invitation): string {
  // Backends use China's time zone.
  const elapsed = Date.now() - Date.parse(`${createTime.replace(' ', 'T')}+08:00`)
  const [size, unit] = ageUnits.find(([size]) => elapsed >= size) ?? [MINUTE, 'relatives.minutes' as const]
  return Math.max(1, Math.floor(elapsed / size)) + t(unit)
}
