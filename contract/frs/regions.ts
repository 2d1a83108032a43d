/** Codes have six digits, such as "320000", "320500", "320508". */
export interface BusinessProvince {
  provinceId: string
  province: string
}
export interface BusinessCity {
  cityId: string
  /** Includes "市". */
  city: string
  provinceId: string
}
export interface BusinessDistrict {
  areaId: string
  area: string
}

/** The mini-app whose recent cities are returned. */
export type CitySource = 'frs' | 'zvra'

/** Content of a city list before a province is chosen. */
export interface CityOverview {
  hotCitys?: BusinessCity[] | null
  recentVisitList?: BusinessCity[] | null
}

declare module 'contract' {
  interface Business {
    /** The first entry, "000000", stands for popular cities. */
    'GET cities/selectCitiesListByInitialEntry/frs': { response: { provincesList: BusinessProvince[] } }
    'GET cities/selectCitiesListByInitialEntry/zvra': { response: { provincesList: BusinessProvince[] } }
    /** `pCode` is a `provinceId`. "000000" returns the overview, anything else the cities of the province. */
    'GET cities/selectCitiesListByProvinces': {
      request: { pCode: string; source: CitySource }
      response: BusinessCity[] | CityOverview | null
    }
    /** `cStr` is the search text, as typed. */
    'GET cities/cearchCities': { request: { cStr: string }; response: BusinessCity[] | null }
    /** Adds a city to the recent ones. Send all fields that were loaded. */
    'POST cities/clinkRecord': { request: BusinessCity & { source: CitySource }; response: null }

    'GET provinces/list': { response: BusinessProvince[] }
    /** Without a province, returns all cities. */
    'GET cities/list': { request: { provinceId?: string }; response: BusinessCity[] }
    'GET areas/list': { request: { cityId: string }; response: BusinessDistrict[] }
  }
}
