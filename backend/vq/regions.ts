import { cities } from 'records/cities'
import { cityLists } from '../shared/place/city-lists'
import { citiesOf, districtsOf, provinces } from '../shared/place/region-lists'
import { area } from '../shared/request/area'

const { open, on } = area('vq')

const province = ([provinceid, province]: string[]) => ({ provinceid, province })
const city = (cityid: string) => ({ cityid, city: cities[cityid] })
const lists = cityLists('vq')

/** Data for the city pages. */
open('GET cities/selectCitiesListByInitialEntry', () => ({ provincesList: lists.provinces.map(province) }))
open('GET cities/selectCitiesListByProvinces', ({ me, data }) => {
  const found = lists.of(String(data.pCode), me)
  if (Array.isArray(found)) return found.map(city)
  return { hotCitys: found.hot.map(city), recentVisitList: found.visited.map(city) }
})
open('GET cities/cearchCities', ({ data }) => lists.found(data.cStr).map(city))
on('POST cities/clinkRecord', ({ me, data }) => lists.visit(me, data.cityid))

/** Data for the region pickers. */
open('GET dailishang/province', () => provinces.map(province))
open('POST dailishang/cities', ({ data }) => citiesOf(data.provincesId).map(([cityid, city]) => ({ cityid, city })))
open('POST dailishang/areas', ({ data }) => districtsOf(data.citiesId).map(([areaid, area]) => ({ areaid, area })))
