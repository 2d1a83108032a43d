import type { Id } from '../values'

/** The company behind a boss, as its owner sees it. */
export interface BossCompany extends CompanyCard {
  id: Id
  registeredAddress: string
  contactName: string
  contactPhone: string
  legalPersonName: string
  /** Addresses of the two sides. */
  legalIdCardFront: string
  legalIdCardBack: string
  businessItem: string
  mainBusiness: string
  annualTax: string
  isStartup: '0' | '1'
  /** Up to three pictures, joined by ",". */
  qualification: string
}
/** What everyone may know of it. */
export interface CompanyCard {
  /** Its owner. */
  userId: Id
  logo?: string | null
  name: string
  actualAddress: string
  /** How large it is, and for how long it has been registered: labels of their dictionaries. */
  scale: string
  registeredYears: string
}

declare module 'contract' {
  interface Business {
    /** The member's own; without an `id` they have none. */
    'GET vaxicompany/getInfo': { answer: BossCompany | { id?: null } | null }
    'POST vaxicompany': { ask: Omit<BossCompany, 'id' | 'userId'>; answer: null }
    /** The whole record goes back, with the fields that the app doesn't know. */
    'PUT vaxicompany': { ask: BossCompany; answer: null }
  }
}
