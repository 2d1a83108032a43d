import type { Id } from '../values'

export interface IndustryPart {
  id: Id
  name: string
}
export interface Industry extends IndustryPart {
  sonIndustryList: IndustryPart[]
}
/** An industry with those of its parts that were chosen, at most 3. The app event "hangyes" carries a list of them. */
export interface ChosenIndustry extends IndustryPart {
  selectedErji: IndustryPart[]
}

declare module 'contract' {
  interface Business {
    'GET api/industry/all': { answer: { list?: Industry[] | null } }
    /** Industries that have needs. */
    'GET vaxicompanyneed/industry/one': { answer: IndustryPart[] }
    /** Industries that have publications. */
    'GET api/entrepreneur/industry/one': { answer: IndustryPart[] }
  }
}
