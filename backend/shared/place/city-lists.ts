import { areaList } from '@vant/area-data'
import { cities } from 'records/cities'
import type { Person } from '../request/people'
import { history } from '../store/history'
import { provinces } from './region-lists'

/** Code of the first entry in the list of provinces. It contains popular cities and the user's recent ones. */
const HOT = '000000'
const hot = ['110100', '310100', '440100', '440300', '320500', '330100', '320100', '420100', '510100', '610100']
const MAX_VISITED = 6

/** Lists for the pages where users choose a city. Each mini-app stores its own recent cities under `name`. */
export function cityLists(name: string) {
  const visited = history(`cities ${name}`)
  const all = Object.keys(cities)
  return {
    provinces: [[HOT, '热门'], ...provinces],
    /** Returns the codes of a province's cities. For `HOT`, returns popular and recent cities as two lists. */
    citiesIn(code: string, me?: Person): string[] | { hot: string[]; visited: string[] } {
      if (code !== HOT) return all.filter((city) => city.startsWith(code.slice(0, 2)))
      return { hot, visited: me ? visited.list(me.id).slice(0, MAX_VISITED) : [] }
    },
    /** Finds cities by a part of their name, or of the name of a district. */
    search(typed: unknown): string[] {
      const text = String(typed ?? '').trim()
      const around = Object.entries(areaList.county_list).flatMap(([code, name]) =>
        text && name.includes(text) ? [code.slice(0, 4) + '00'] : [],
      )
      return all.filter((code) => cities[code].includes(text) || around.includes(code))
    },
    visit(me: Person, code: unknown) {
      if (cities[String(code)]) visited.add(me.id, String(code))
    },
  }
}
