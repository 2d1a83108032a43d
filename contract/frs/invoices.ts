import type { Code, Listed } from '../values'

/** What is asked for. Fields that nobody has filled in are missing. */
export interface InvoiceRequest {
  /** 0 for a person or a public institution, 1 for a company. */
  type: Code<0 | 1>
  title?: string
  taxNumber?: string
  openingBank?: string
  bankAccount?: string
  address?: string
  phone?: string
  /** Up to 6 pictures of payments, joined by ",". */
  payImg?: string
}
export interface BusinessInvoice extends InvoiceRequest {
  /** 2 is looked at, 1 issued, 0 refused. */
  status: 0 | 1 | 2
  /** Shown as it is. */
  createTime?: string | null
  /** Why it was refused. */
  reason?: string | null
}

declare module 'contract' {
  interface Business {
    'POST vaxiinvoice': { ask: InvoiceRequest; answer: null }
    'GET vaxiinvoice/page': { ask: { page: number; limit: number }; answer: Listed<BusinessInvoice> }
  }
}
