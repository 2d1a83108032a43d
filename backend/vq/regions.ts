/*
 * Registers the routes through which pages pick provinces, cities and districts. The `cities/`
 * routes answer from the lists of this area and pass the user along where visits matter, while the
 * `dailishang/` routes read the plain region lists. Both kinds turn ids or pairs into rows with
 * named fields.
 */
import { cities } from 'records/cities'
import { cityLists } from '../shared/place/city-lists'
import { citiesOf, districtsOf, provinces } from '../shared/place/region-lists'
import { area } from '../shared/request/area'

const { publicRoute, route } = area('vq')

const province = ([provinceid, province]: string[]) => ({ provinceid, province })
/**
 * An id that `cities` lacks still gives a row, with `city` undefined.
 */
const city = (cityid: string) => ({ cityid, city: cities[cityid] })
const lists = cityLists('vq')

publicRoute('GET cities/selectCitiesListByInitialEntry', () => ({ provincesList: lists.provinces.map(province) }))
publicRoute('GET cities/selectCitiesListByProvinces', ({ me, data }) => {
  // An array is a plain list of ids; any other result holds hot and visited cities separately, and
  // the page gets them under two names.
  const result = lists.citiesIn(String(data.pCode), me)
  if (Array.isArray(result)) return result.map(city)
  return { hotCitys: result.hot.map(city), recentVisitList: result.visited.map(city) }
})
publicRoute('GET cities/cearchCities', ({ data }) => lists.search(data.cStr).map(city))
route('POST cities/clinkRecord', ({ me, data }) => lists.visit(me, data.cityid))

publicRoute('GET dailishang/province', () => provinces.map(province))
publicRoute('POST dailishang/cities', ({ data }) =>
  citiesOf(data.provincesId).map(([cityid, city]) => ({ cityid, city })),
)
publicRoute('POST dailishang/areas', ({ data }) =>
  districtsOf(data.citiesId).map(([areaid, area]) => ({ areaid, area })),
)
