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
    'GET dailishang/province': { answer: Province[] }
    'GET dailishang/cities': { ask: { provincesId: string }; answer: City[] }
    'GET dailishang/areas': { ask: { citiesId: string }; answer: District[] }
  }
}
