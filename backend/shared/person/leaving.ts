import type { Person } from '../request/people'

const checks: ((me: Person) => void)[] = []

/**
 * Whoever still owes something to others, or they to them, can't end their account: `check` refuses and says why. It may
 * also settle what others would be left with; a refusal undoes that.
 */
export const beforeLeaving = (check: (me: Person) => void) => void checks.push(check)
export const mayLeave = (me: Person) => checks.forEach((check) => check(me))
