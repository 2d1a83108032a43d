/*
 * Serves provinces, the cities of a province and the districts of a city, turning pairs of code
 * and name into objects with each route's field names.
 */
import { citiesOf, districtsOf, provinces } from '../shared/place/region-lists'
import { area } from '../shared/request/area'

const { publicRoute } = area('kvr')

publicRoute('GET dailishang/province', () => provinces.map(([provinceid, province]) => ({ provinceid, province })))
publicRoute('GET dailishang/cities', ({ data }) =>
  citiesOf(data.provincesId).map(([cityid, city]) => ({ cityid, city })),
)
publicRoute('GET dailishang/areas', ({ data }) =>
  districtsOf(data.citiesId).map(([areaid, area]) => ({ areaid, area })),
)
