import type { BabyProfile } from 'contract/pmz/babies'
import { area } from '../shared/request/area'
import { idOn, personBy } from '../shared/request/people'
import { table, type Row } from '../shared/store'

const { on } = area('pmz')

type Baby = Row & Omit<BabyProfile, 'userId'> & { personId: string }
export const babies = table<Baby>('babies', 'personId')

const profile = ({ personId, ...baby }: Baby): BabyProfile => ({ ...baby, userId: idOn('pmz', personId) })

/** Children's profiles; parents see their own. */
on('POST pmzBabyInormation/selectList', ({ me, data }) => {
  if (data.userId && personBy(data.userId)?.id !== me.id) return []
  return babies.find({ personId: me.id }).map(profile)
})
