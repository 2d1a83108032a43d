import { marks } from '../store/marks'

type Role = 'promoter' | 'matchmaker'

const held = marks('role')

/** What people have been admitted as, where no record of the role itself tells it. */
export const roles = {
  has: (personId: string, role: Role) => held.has(personId, role),
  all: (role: Role) => held.by(role),
  set: (personId: string, role: Role, on: boolean) => held.set(personId, role, on),
}
