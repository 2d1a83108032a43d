import { marks } from './marks'

type Role = 'businessAdvertiser' | 'doctor' | 'nurse' | 'teacher' | 'videoAdvertiser' | 'matchmaker'

const held = marks('role')

/** What people have been admitted as, outside the services mini-app, which keeps a record of its companies. */
export const roles = {
  has: (personId: string, role: Role) => held.has(personId, role),
  set: (personId: string, role: Role, on: boolean) => held.set(personId, role, on),
}
