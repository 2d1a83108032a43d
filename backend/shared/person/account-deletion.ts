import type { Person } from '../request/people'

const checks: ((me: Person) => void)[] = []

/**
 * Adds a check that runs before an account is deleted. It throws a refusal if the user has to finish something first.
 */
export const beforeAccountDeletion = (check: (me: Person) => void) => void checks.push(check)
export const checkAccountDeletion = (me: Person) => checks.forEach((check) => check(me))
