import { marks } from '../store/marks'

type Role = 'promoter' | 'matchmaker'

const held = marks('role')

/** Roles that users were approved for, if the role has no record of its own. */
export const roles = {
  has: (personId: string, role: Role) => held.has(personId, role),
  all: (role: Role) => held.by(role),
  set: (personId: string, role: Role, on: boolean) => held.set(personId, role, on),
}
