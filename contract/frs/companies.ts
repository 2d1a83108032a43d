import type { Id } from '../values'

/** A boss's company, as its owner sees it. */
export interface BossCompany extends CompanyCard {
  id: Id
  registeredAddress: string
  contactName: string
  contactPhone: string
  legalPersonName: string
  /** URLs of the front and the back. */
  legalIdCardFront: string
  legalIdCardBack: string
  businessItem: string
  mainBusiness: string
  annualTax: string
  isStartup: '0' | '1'
  /** Up to 3 comma-separated URLs. */
  qualification: string
}
/** Public data of a company. */
export interface CompanyCard {
  /** User id of the owner. */
  userId: Id
  logo?: string | null
  name: string
  actualAddress: string
  /** Labels such as "11-50人" and "1-3年". */
  scale: string
  registeredYears: string
}

declare module 'contract' {
  interface Business {
    /** Returns the caller's company. If they have none, the response is `null` or has no `id`. */
    'GET vaxicompany/getInfo': { response: BossCompany | { id?: null } | null }
    'POST vaxicompany': { request: Omit<BossCompany, 'id' | 'userId'>; response: null }
    /** Replaces the whole record, so send all fields that were loaded. */
    'PUT vaxicompany': { request: BossCompany; response: null }
  }
}
