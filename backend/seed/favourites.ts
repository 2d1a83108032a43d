/*
 * Marks up to three approved masters and up to three services as favourites of user 1, leaving out
 * that user's own. It picks from what is stored, so the services seed is imported to come first.
 */
import { seed } from '../shared/store/seeds'
import { not, oneOf } from '../shared/store'
import { favouriteMasters } from '../vq/mastering'
import { masters } from '../vq/masters'
import { favouriteServices } from '../vq/offering'
import { houseServices } from '../vq/services'
import { seededPerson } from './people'
import './services'

/** Gives user 1 some favourite masters and services of other users. */
seed(() => {
  const { id } = seededPerson(1)
  const others = { personId: not(oneOf([id])) }
  for (const master of masters.find({ ...others, approved: true }, { limit: 3 }))
    favouriteMasters.set(id, master.id, true)
  for (const service of houseServices.find(others, { limit: 3 })) favouriteServices.set(id, service.id, true)
})
