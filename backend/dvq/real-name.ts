import type { RealNameRecord } from 'contract/vj/real-name'
import { area } from '../shared/request/area'
import { table, type Row } from '../shared/store'
import { paperFrom, readCard } from '../vj/real-name'

const { on } = area('dvq')

type Verification = Row & Omit<RealNameRecord, 'sex' | 'birth'> & { personId: string }
export const verifications = table<Verification>('education_identities', 'personId')

/** Returns the verified name of a user, or `undefined`. */
export const verifiedName = (personId: string) => verifications.first({ personId })?.name

/** Teachers have a separate identity verification without a fee. */
on('POST user/getRenzhengByPhone', ({ me }) => verifications.first({ personId: me.id }))
on('POST user/orcCard', (call) => readCard(call, call.data))
on('POST user/renzheng', ({ me, data }) => {
  verifications.remove({ personId: me.id })
  verifications.add({ ...paperFrom(me, data), personId: me.id, status: 1 })
})
