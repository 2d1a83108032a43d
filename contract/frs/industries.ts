import type { Id } from '../values'

export interface IndustryPart {
  id: Id
  name: string
}
export interface Industry extends IndustryPart {
  sonIndustryList: IndustryPart[]
}
/** An industry with up to 3 chosen sub-industries. */
export interface ChosenIndustry extends IndustryPart {
  selectedErji: IndustryPart[]
}

declare module 'contract' {
  interface Business {
    'GET api/industry/all': { response: { list?: Industry[] | null } }
    /** Industries in which bosses look for partners. */
    'GET vaxicompanyneed/industry/one': { response: IndustryPart[] }
    /** Industries in which entrepreneurs offer to become partners. */
    'GET api/entrepreneur/industry/one': { response: IndustryPart[] }
  }
}
