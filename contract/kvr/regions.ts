/** Codes have six digits, "320505". */
export interface Province {
  provinceid: string
  province: string
}
export interface City {
  cityid: string
  city: string
}
export interface District {
  areaid: string
  area: string
}

/** Stored keys, shared with other mini-apps: where the phone was last located. */
export interface LocatedPlace {
  /** Code of the district, "320505". */
  chengshibianma?: string
  /** Name of the city, or of the province where there is none. */
  chengshi?: string
  lat?: number
  lon?: number
}

declare module 'contract' {
  interface FamilyRoots {
    'GET dailishang/province': { answer: Province[] }
    'GET dailishang/cities': { ask: { provincesId: string }; answer: City[] }
    'GET dailishang/areas': { ask: { citiesId: string }; answer: District[] }
  }
}
