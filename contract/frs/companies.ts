import type { Id } from '../values'

export interface BossCompany extends CompanyCard {
  id: Id
  registeredAddress: string
  contactName: string
  contactPhone: string
  legalPersonName: string
  /** URL of a picture of the identity card's front. */
  legalIdCardFront: string
  /** URL of a picture of the identity card's back. */
  legalIdCardBack: string
  businessItem: string
  mainBusiness: string
  annualTax: string
  isStartup: '0' | '1'
  /** Up to 3 comma-separated URLs of certificates. */
  qualification: string
}
/** Public data of a company. */
export interface CompanyCard {
  /** User id of the owner. */
  userId: Id
  logo?: string | null
  name: string
  actualAddress: string
  /** Number of employees, such as "11-50人". */
  scale: string
  /** Age of the company, such as "1-3年". */
  registeredYears: string
}

declare module 'contract' {
  interface Business {
    /** Returns the caller's company. If they have none, the response is `null` or has no `id`. */
    'GET vaxicompany/getInfo': { response: BossCompany | { id?: null } | null }
    'POST vaxicompany': { request: Omit<BossCompany, 'id' | 'userId'>; response: null }
    /** Replaces the whole record, so include unchanged fields. */
    'PUT vaxicompany': { request: BossCompany; response: null }
  }
}
