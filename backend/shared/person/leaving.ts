import type { Person } from '../request/people'

const checks: ((me: Person) => void)[] = []

/**
 * Adds a check that runs before an account is deleted. It refuses if the user has open obligations, and can settle
 * others; a refusal undoes that.
 */
export const beforeAccountDeletion = (check: (me: Person) => void) => void checks.push(check)
export const mayLeave = (me: Person) => checks.forEach((check) => check(me))
