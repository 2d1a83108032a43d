import type { Id } from '../values'

export interface IndustryPart {
  id: Id
  name: string
}
export interface Industry extends IndustryPart {
  sonIndustryList: IndustryPart[]
}
/** An industry with up to 3 chosen sub-industries. The broadcast "hangyes" passes on a list of them. */
export interface ChosenIndustry extends IndustryPart {
  selectedErji: IndustryPart[]
}

declare module 'contract' {
  interface Business {
    'GET api/industry/all': { response: { list?: Industry[] | null } }
    /** Industries with needs. */
    'GET vaxicompanyneed/industry/one': { response: IndustryPart[] }
    /** Industries with publications. */
    'GET api/entrepreneur/industry/one': { response: IndustryPart[] }
  }
}
