/*
 * Returns the masters and the house services that the caller has marked as favourites. Both routes
 * turn stored ids into rows at the time of the request, so changes to an entry show at once. Ids
 * whose entry is gone, unapproved or closed are left out of the answer, but stay in the stored
 * list.
 */
import type { FavouriteMaster, FavouriteService } from 'contract/vq/favourites'
import { area } from '../shared/request/area'
import { userIdIn } from '../shared/request/people'
import { companies } from './companies'
import { favouriteMasters } from './mastering'
import { masterRow, masters } from './masters'
import { favouriteServices } from './offering'
import { CLOSED, houseServices } from './services'

const { route } = area('vq')

route('GET waiterCollection/getCollections', ({ me }) =>
  favouriteMasters.targetsOf(me.id).flatMap((id): FavouriteMaster[] => {
    const master = masters.get(id)
    if (!master?.approved) return []
    // The app expects `age` here, while `masterRow` calls the same value `waiterAge`.
    const { waiterAge: age, ...row } = masterRow(master)
    return [{ ...row, age }]
  }),
)
route('GET waiterCollection/getHouseCollections', ({ me }) =>
  favouriteServices.targetsOf(me.id).flatMap((id): FavouriteService[] => {
    const service = houseServices.get(id)
    if (!service || service.state === CLOSED) return []
    // Relies on each service having a company; a missing one would make the whole request fail.
    const company = companies.get(service.cid)!
    const favourite = {
      id,
      memberId: userIdIn('vq', company.personId),
      businessType: company.businessType as 1 | 2,
      title: service.title,
      subtitle: company.fullName,
      tags: service.keyWords,
      cover: service.serviceImgs[0] ?? '',
      phone: company.contactsPhone,
    }
    return [favourite]
  }),
)
