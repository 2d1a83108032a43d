import { areaList } from '@vant/area-data'
import type { Data, Paths } from '../request/area'
import { history } from '../store/history'

const { province_list: provinces, city_list } = areaList
/** Without the rows that only gather the districts of a province. */
export const realCities = Object.fromEntries(Object.entries(city_list).filter(([, name]) => !/直辖县|^县$/.test(name)))
/** Stands before the provinces: the cities of everyone and one's own last ones. */
const HOT = '000000'
const hot = ['110100', '310100', '440100', '440300', '320500', '330100', '320100', '420100', '510100', '610100']

/**
 * What the city pages ask for. Backends write the codes' names differently: "cityid" or "cityId". Where several
 * mini-apps share one, each is a source with last cities of its own.
 */
export function cityLists({ open, on }: Paths, id: 'id' | 'Id', sources = ['']) {
  const recent = ({ source }: Data) => history(`cities ${id}${sources.includes(source) ? source : ''}`)
  const row = (code: string) => ({
    city: realCities[code],
    ['city' + id]: code,
    ['province' + id]: code.slice(0, 2) + '0000',
  })
  const rows = (test: (code: string) => boolean) => Object.keys(realCities).filter(test).map(row)

  const provincesList = [[HOT, '热门'], ...Object.entries(provinces)].map(([code, province]) => ({
    province,
    ['province' + id]: code,
  }))
  for (const source of sources) {
    open(['cities/selectCitiesListByInitialEntry', source].filter(Boolean).join('/'), () => ({ provincesList }))
  }
  open('cities/selectCitiesListByProvinces', ({ me, data }) => {
    const code = String(data.pCode)
    if (code !== HOT) return rows((city) => city.startsWith(code.slice(0, 2)))
    const visited = me ? recent(data).list(me.id).slice(0, 6) : []
    return { hotCitys: hot.map(row), recentVisitList: visited.map(row) }
  })
  /** Also finds a city by one of its districts. */
  open('cities/cearchCities', ({ data }) => {
    const text = String(data.cStr ?? '').trim()
    const around = Object.entries(areaList.county_list).flatMap(([code, name]) =>
      text && name.includes(text) ? [code.slice(0, 4) + '00'] : [],
    )
    return rows((code) => realCities[code].includes(text) || around.includes(code))
  })
  on('cities/clinkRecord', ({ me, data }) => {
    const code = String(data['city' + id])
    if (realCities[code]) recent(data).add(me.id, code)
  })
}
