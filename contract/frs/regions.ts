export interface BusinessProvince {
  /** Six digits, such as "320000". */
  provinceId: string
  province: string
}
export interface BusinessCity {
  /** Six digits, such as "320500". */
  cityId: string
  /** Such as "苏州市". */
  city: string
  provinceId: string
}
export interface BusinessDistrict {
  /** Six digits, such as "320508". */
  areaId: string
  area: string
}

/** Business ("frs") or medicine ("zvra"). */
export type CitySource = 'frs' | 'zvra'

export interface CityOverview {
  hotCitys?: BusinessCity[] | null
  recentVisitList?: BusinessCity[] | null
}

declare module 'contract' {
  interface Business {
    /** The first province, "000000", stands for popular cities. */
    'GET cities/selectCitiesListByInitialEntry/frs': { response: { provincesList: BusinessProvince[] } }
    'GET cities/selectCitiesListByInitialEntry/zvra': { response: { provincesList: BusinessProvince[] } }
    /** `pCode` is a `provinceId`. "000000" returns a `CityOverview`, anything else the cities of the province. */
    'GET cities/selectCitiesListByProvinces': {
      request: { pCode: string; source: CitySource }
      response: BusinessCity[] | CityOverview | null
    }
    /** `cStr` is the search text. */
    'GET cities/cearchCities': { request: { cStr: string }; response: BusinessCity[] | null }
    /** Adds a city to the recently chosen ones. */
    'POST cities/clinkRecord': { request: BusinessCity & { source: CitySource }; response: null }

    'GET provinces/list': { response: BusinessProvince[] }
    /** Without a province, returns all cities. */
    'GET cities/list': { request: { provinceId?: string }; response: BusinessCity[] }
    'GET areas/list': { request: { cityId: string }; response: BusinessDistrict[] }
  }
}
