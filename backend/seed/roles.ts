/*
 * Gives numbered test users their roles; user 1 gets both. The cast is needed because
 * Object.entries types the keys as plain strings.
 */
import { roles } from '../shared/person/roles'
import { seed } from '../shared/store/seeds'
import { seededPerson } from './people'

/** Numbers of the test users with each role. */
const holders: Record<Parameters<typeof roles.set>[1], number[]> = {
  matchmaker: [1, 14],
  promoter: [1],
}
seed(() => {
  for (const [role, positions] of Object.entries(holders)) {
    for (const position of positions) roles.set(seededPerson(position).id, role as keyof typeof holders, true)
  }
})
