/** Codes have six digits: "320000", "320500", "320508". */
export interface BusinessProvince {
  provinceId: string
  province: string
}
export interface BusinessCity {
  cityId: string
  /** With its "市". */
  city: string
  provinceId: string
}
export interface BusinessDistrict {
  areaId: string
  area: string
}

/** Whose recent cities they are. */
export type CitySource = 'frs' | 'zvra'

/** The first view of a city list. */
export interface CityOverview {
  hotCitys?: BusinessCity[] | null
  recentVisitList?: BusinessCity[] | null
}

declare module 'contract' {
  interface Business {
    /** The first entry, "000000", stands for the hot cities. */
    'GET cities/selectCitiesListByInitialEntry/frs': { answer: { provincesList: BusinessProvince[] } }
    'GET cities/selectCitiesListByInitialEntry/zvra': { answer: { provincesList: BusinessProvince[] } }
    /** `pCode` is a `provinceId`; "000000" answers the overview, any other the cities of the province. */
    'GET cities/selectCitiesListByProvinces': {
      ask: { pCode: string; source: CitySource }
      answer: BusinessCity[] | CityOverview | null
    }
    /** `cStr` as it was typed. */
    'GET cities/cearchCities': { ask: { cStr: string }; answer: BusinessCity[] | null }
    /** Remembers a chosen city for the recent ones; all its fields go back. */
    'POST cities/clinkRecord': { ask: BusinessCity & { source: CitySource }; answer: null }

    'GET provinces/list': { answer: BusinessProvince[] }
    /** Without a province all cities. */
    'GET cities/list': { ask: { provinceId?: string }; answer: BusinessCity[] }
    'GET areas/list': { ask: { cityId: string }; answer: BusinessDistrict[] }
  }
}
