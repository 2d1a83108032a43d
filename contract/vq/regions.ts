import type { Id } from '../values'

/** A city to choose. The events `city` and `citysx` hand on one, `diqulist` up to three. */
export interface City {
  city: string
  /** 6 digits. */
  cityid: Id
}

export interface Province {
  province: string
  /** 6 digits; the first entry of the city picker stands for the recent and the hot cities. */
  provinceid: Id
}

export interface District {
  area: string
  /** 6 digits. */
  areaid: Id
}

declare module 'contract' {
  interface Services {
    'GET cities/selectCitiesListByInitialEntry': { answer: { provincesList: Province[] } | null }
    /** The cities of a province; for the first entry those that were visited, and the hot ones. */
    'GET cities/selectCitiesListByProvinces': {
      ask: { pCode: Id }
      answer: City[] | { hotCitys: City[]; recentVisitList?: City[] | null } | null
    }
    /** Cities by a part of their name. */
    'GET cities/cearchCities': { ask: { cStr: string }; answer: City[] | null }
    /** Remembers that the member chose it. */
    'POST cities/clinkRecord': { ask: City; answer: null }

    /** The columns of the region wheels. */
    'GET dailishang/province': { answer: Province[] | null }
    'POST dailishang/cities': { ask: { provincesId: Id }; answer: City[] | null }
    'POST dailishang/areas': { ask: { citiesId: Id }; answer: District[] | null }
  }
}
