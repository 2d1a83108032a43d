import type { Person } from '../request/people'

const checks: ((me: Person) => void)[] = []

/** Adds a function that runs before an account is deleted. If it throws a refusal, the account isn't deleted. */
export const beforeAccountDeletion = (check: (me: Person) => void) => void checks.push(check)
export const checkAccountDeletion = (me: Person) => checks.forEach((check) => check(me))
