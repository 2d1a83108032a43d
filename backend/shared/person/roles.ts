import { marks } from '../store/marks'

type Role = 'promoter' | 'matchmaker'

const held = marks('role')

/** Stores which users have a role, for roles that need no further data. */
export const roles = {
  has: (personId: string, role: Role) => held.has(personId, role),
  all: (role: Role) => held.usersOf(role),
  set: (personId: string, role: Role, on: boolean) => held.set(personId, role, on),
}
