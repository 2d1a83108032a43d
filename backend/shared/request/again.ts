import { isDeepStrictEqual } from 'node:util'
import type { Match, Row, Table } from '../store'

const TEN_MINUTES = 600_000

/**
 * Adds what someone has written, once: who got no answer sends the same words again within minutes, and has them there
 * already.
 */
export function addOnce<T extends Row & { personId: string }>(
  table: Table<T>,
  draft: Parameters<Table<T>['add']>[0] & { personId: string },
): T {
  const last = table.first({ personId: draft.personId } as Match<T>, { newest: true })
  if (!last || Date.now() - last.createdAt > TEN_MINUTES) return table.add(draft)
  const { id, createdAt } = last
  // As it would be read again.
  const again = JSON.parse(JSON.stringify({ ...draft, id, createdAt }))
  return isDeepStrictEqual(last, again) ? last : table.add(draft)
}
