import type { Area } from 'records/mini-apps'
import type { Person } from '../request/people'
import { byTheWay, table, type Row } from '../store'
import { dayText } from '../time/times'

interface Quota extends Row {
  personId: string
  area: Area
  day: string
  /** Free questions left on that day. */
  free: number
  paid: number
  /** Asked again after a lost line, the same question costs nothing. */
  last: string
}
const quotas = table<Quota>('ai_quotas', 'personId')

/** A mini-app's assistant: so many questions a day are free, more are paid for. */
export function questionQuota(area: Area, freeADay: number) {
  function quotaOf(personId: string): Quota {
    const day = dayText(Date.now())
    // Whoever only asks how many are left reads it anew each time.
    byTheWay(() => {
      const known = quotas.first({ personId, area })
      if (!known) quotas.add({ personId, area, day, free: freeADay, paid: 0, last: '' })
      else if (known.day !== day) quotas.change(known.id, { day, free: freeADay })
    })
    return quotas.first({ personId, area })!
  }
  return {
    left({ id }: Person): number {
      const { free, paid } = quotaOf(id)
      return free + paid
    },
    /** False when neither a free nor a paid question is left. */
    use(me: Person, question: string): boolean {
      const { id, free, paid, last } = quotaOf(me.id)
      if (question === last) return true
      if (!free && !paid) return false
      quotas.change(id, { last: question, ...(free ? { free: free - 1 } : { paid: paid - 1 }) })
      return true
    },
    add(personId: string, questions: number) {
      const { id, paid } = quotaOf(personId)
      quotas.change(id, { paid: paid + questions })
    },
  }
}
