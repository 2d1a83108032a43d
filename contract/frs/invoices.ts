import type { Code, Listed } from '../values'

export interface InvoiceRequest {
  /** 0 person or public institution, 1 company. */
  type: Code<0 | 1>
  title?: string
  taxNumber?: string
  openingBank?: string
  bankAccount?: string
  address?: string
  phone?: string
  /** Up to 6 comma-separated URLs of payment screenshots. */
  payImg?: string
}
export interface BusinessInvoice extends InvoiceRequest {
  /** 2 under review, 1 issued, 0 refused. */
  status: 0 | 1 | 2
  /** Formatted for display. */
  createTime?: string | null
  /** Reason for the refusal. */
  reason?: string | null
}

declare module 'contract' {
  interface Business {
    'POST vaxiinvoice': { request: InvoiceRequest; response: null }
    'GET vaxiinvoice/page': { request: { page: number; limit: number }; response: Listed<BusinessInvoice> }
  }
}
