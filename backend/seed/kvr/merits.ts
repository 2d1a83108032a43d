/*
 * Records user 1 as the inviter of four other users, overwriting only their `invitedBy` field.
 */
import { people } from '../../shared/request/people'
import { seed } from '../../shared/store/seeds'
import { seededPerson } from '../people'
import { findUser } from '../services/people'
import '../services'

seed(() => {
  for (const guest of [12, 15, '吕秀珍', '许大海']) people.change(findUser(guest).id, { invitedBy: seededPerson(1).id })
})
