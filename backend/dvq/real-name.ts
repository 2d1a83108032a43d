/*
 * Keeps the identity verification of teachers, which is separate from the one in `vj` but shares
 * its card reader and validation. A new verification replaces the user's earlier one.
 */
import type { RealNameRecord } from 'contract/vj/real-name'
import { area } from '../shared/request/area'
import { table, type Row } from '../shared/store'
import { validIdentity, readCard } from '../vj/real-name'

const { route } = area('dvq')

type Verification = Row & Omit<RealNameRecord, 'sex' | 'birth'> & { personId: string }
export const verifications = table<Verification>('education_identities', 'personId')

/**
 * The result is `undefined` without a verification, so callers can also use it as a check.
 */
export const verifiedName = (personId: string) => verifications.first({ personId })?.name

/** Teachers have a separate identity verification without a fee. */
route('POST user/getRenzhengByPhone', ({ me }) => verifications.first({ personId: me.id }))
route('POST user/orcCard', (call) => readCard(call, call.data))
route('POST user/renzheng', ({ me, data }) => {
  verifications.remove({ personId: me.id })
  verifications.add({ ...validIdentity(me, data), personId: me.id, status: 1 })
})
