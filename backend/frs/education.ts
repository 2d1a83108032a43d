/*
 * Keeps one verification per person: a new submission replaces the earlier record, and the lookup
 * returns whatever was stored last.
 */
import type { RealNameRecord } from 'records/vj'
import type { Paths } from '../shared/area'
import { table, type Row } from '../shared/store'
import { paperFrom, readCard } from '../vj/real-name'

type Verification = Row & Omit<RealNameRecord, 'sex' | 'birth'> & { personId: string }
const verifications = table<Verification>('education_identities', 'personId')

/** Teachers are verified for the education mini-app on its own, without a fee. */
export function education({ on }: Paths) {
  on('dvq/user/getRenzhengByPhone', ({ me }) => verifications.first({ personId: me.id }))
  on('dvq/user/orcCard', ({ me }) => readCard(me))
  on('dvq/user/renzheng', ({ me, data }) => {
    verifications.remove({ personId: me.id })
    // `personId` and `status` come after the spread, so they win over fields of the same name from
    // the paper.
    verifications.add({ ...paperFrom(me, data), personId: me.id, status: 1 })
  })
}
