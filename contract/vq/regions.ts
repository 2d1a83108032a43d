import type { Id } from '../values'

export interface City {
  city: string
  /** Six digits. */
  cityid: Id
}

export interface Province {
  province: string
  /** Six digits. */
  provinceid: Id
}

export interface District {
  area: string
  /** Six digits. */
  areaid: Id
}

declare module 'contract' {
  interface Services {
    'GET cities/selectCitiesListByInitialEntry': { response: { provincesList: Province[] } | null }
    /**
     * Cities of the province `pCode`. The first entry in the list of provinces returns recent and popular cities
     * instead.
     */
    'GET cities/selectCitiesListByProvinces': {
      request: { pCode: Id }
      response: City[] | { hotCitys: City[]; recentVisitList?: City[] | null } | null
    }
    /** Cities whose name, or that of one of their districts, contains `cStr`. */
    'GET cities/cearchCities': { request: { cStr: string }; response: City[] | null }
    /** Adds a city to those that the caller has recently chosen. */
    'POST cities/clinkRecord': { request: City; response: null }

    'GET dailishang/province': { response: Province[] | null }
    'POST dailishang/cities': { request: { provincesId: Id }; response: City[] | null }
    'POST dailishang/areas': { request: { citiesId: Id }; response: District[] | null }
  }
}
