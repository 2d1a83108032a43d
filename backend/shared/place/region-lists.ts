import { areaList } from '@vant/area-data'
import type { Paths } from '../request/area'
import { realCities } from './city-lists'

const { province_list: provinces, city_list: cities, county_list: districts } = areaList

/** The three lists of region wheels. Backends write the codes' names differently: "cityid" or "cityId". */
export function regionLists({ open }: Paths, [province, city, area]: string[], id: 'id' | 'Id') {
  const rows = (name: string, list: Record<string, string>, start: string) =>
    Object.entries(list)
      .filter(([code]) => code.startsWith(start))
      .map(([code, text]) => ({ [name + id]: code, [name]: text }))
  open(province, () => rows('province', provinces, ''))
  open(city, ({ data }) => {
    const of = data.provincesId ?? data.provinceId
    return of ? rows('city', cities, String(of).slice(0, 2)) : rows('city', realCities, '')
  })
  open(area, ({ data }) => rows('area', districts, String(data.citiesId ?? data.cityId).slice(0, 4)))
}
