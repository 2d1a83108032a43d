import { areaList } from '@vant/area-data'
import type { Paths } from './area'
import { history } from './history'

const { province_list: provinces, city_list } = areaList
/** Without the rows that only gather the districts of a province. */
const cities = Object.fromEntries(Object.entries(city_list).filter(([, name]) => !/直辖县|^县$/.test(name)))
/** Stands before the provinces: the cities of everyone and one's own last ones. */
const HOT = '000000'
const hot = ['110100', '310100', '440100', '440300', '320500', '330100', '320100', '420100', '510100', '610100']

/** What the city pages ask for. Backends write the codes' names differently: "cityid" or "cityId". */
export function cityLists({ open, on }: Paths, id: 'id' | 'Id') {
  const recent = history(`cities ${id}`)
  const row = (code: string) => ({
    city: cities[code],
    ['city' + id]: code,
    ['province' + id]: code.slice(0, 2) + '0000',
  })
  const rows = (test: (code: string) => boolean) => Object.keys(cities).filter(test).map(row)

  open('cities/selectCitiesListByInitialEntry', () => ({
    provincesList: [[HOT, '热门'], ...Object.entries(provinces)].map(([code, province]) => ({
      province,
      ['province' + id]: code,
    })),
  }))
  open('cities/selectCitiesListByProvinces', ({ me, data }) => {
    const code = String(data.pCode)
    if (code !== HOT) return rows((city) => city.startsWith(code.slice(0, 2)))
    const visited = me ? recent.list(me.id).slice(0, 6) : []
    return { hotCitys: hot.map(row), recentVisitList: visited.map(row) }
  })
  /** Also finds a city by one of its districts. */
  open('cities/cearchCities', ({ data }) => {
    const text = String(data.cStr ?? '').trim()
    const around = Object.entries(areaList.county_list).flatMap(([code, name]) =>
      text && name.includes(text) ? [code.slice(0, 4) + '00'] : [],
    )
    return rows((code) => cities[code].includes(text) || around.includes(code))
  })
  on('cities/clinkRecord', ({ me, data }) => {
    const code = String(data['city' + id])
    if (cities[code]) recent.add(me.id, code)
  })
}
