import { marks } from '../store/marks'

type Role = 'promoter' | 'matchmaker'

const held = marks('role')

/** Roles that are stored without further data. Other roles have their own tables. */
export const roles = {
  has: (personId: string, role: Role) => held.has(personId, role),
  all: (role: Role) => held.usersOf(role),
  set: (personId: string, role: Role, on: boolean) => held.set(personId, role, on),
}
