import type { Invitation } from 'contract/kvr/notices'
import { userId } from '@/common/session'
import { t } from '@/common/translator'
import { requsetKvr } from '@/utils/requset'
import { rowsOrNone } from '../rows'

/** The type of a request to become relatives. Other types are invitations to halls, which have their own page. */
export const RELATIVE = 11

export const loadInvitations = async (): Promise<Invitation[]> =>
  rowsOrNone(await requsetKvr({ url: 'invite/searchList', data: { userid: userId('kvr') } })).rows

/**
 * Returns whether there are new requests from relatives and new invitations to halls. Both are false if the request
 * fails.
 */
export async function unreadInvitations() {
  const unread = (await loadInvitations().catch(() => [])).filter(({ tixing }) => String(tixing) === '0')
  return {
    relatives: unread.some(({ type }) => Number(type) === RELATIVE),
    halls: unread.some(({ type }) => Number(type) !== RELATIVE),
  }
}

export function markSeen(rows: Invitation[]) {
  const id = rows.filter(({ tixing }) => String(tixing) === '0').map((row) => row.id)
  if (id.length) void requsetKvr({ url: 'invite/updateList', method: 'GET', data: { id } }).catch(() => undefined)
}

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR
const ages = [
  [360 * DAY, 'relatives.years'],
  [30 * DAY, 'relatives.months'],
  [DAY, 'relatives.days'],
  [HOUR, 'relatives.hours'],
] as const
/** The time since an invitation in the largest unit. Months have 30 days and years 360. */
export function ageOf({ createTime }: Invitation): string {
  // Backends use China's time zone.
  const passed = Date.now() - Date.parse(`${createTime.replace(' ', 'T')}+08:00`)
  const [size, unit] = ages.find(([size]) => passed >= size) ?? [MINUTE, 'relatives.minutes' as const]
  return Math.max(1, Math.floor(passed / size)) + t(unit)
}
