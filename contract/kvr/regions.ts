export interface Province {
  /** Six digits, such as "320000". */
  provinceid: string
  province: string
}
export interface City {
  /** Six digits, such as "320500". */
  cityid: string
  city: string
}
export interface District {
  /** Six digits, such as "320505". */
  areaid: string
  area: string
}

declare module 'contract' {
  interface FamilyRoots {
    'GET dailishang/province': { response: Province[] }
    'GET dailishang/cities': { request: { provincesId: string }; response: City[] }
    'GET dailishang/areas': { request: { citiesId: string }; response: District[] }
  }
}
