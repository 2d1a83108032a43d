/** Codes have six digits, such as "320505". */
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

declare module 'contract' {
  interface FamilyRoots {
    'GET dailishang/province': { response: Province[] }
    'GET dailishang/cities': { request: { provincesId: string }; response: City[] }
    'GET dailishang/areas': { request: { citiesId: string }; response: District[] }
  }
}
