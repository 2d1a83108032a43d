import type { Code } from '../values'

export interface ServicesInvoiceRequest {
  /** Recipient of the invoice: 1 person or public institution, 2 company. */
  ttlx: 1 | 2
  /** Invoice list that shows the request. */
  type: Code<1 | 2>
  /** Name of the recipient. */
  fptt?: string
  /** Tax number. */
  sh?: string
  /** Name of the bank. */
  khyh?: string
  /** Bank account number. */
  yhzh?: string
  /** Address of the company. */
  qydz?: string
  /** Phone number of the company. */
  qydh?: string
  /** Up to 6 comma-separated URLs of payment screenshots. */
  image?: string
}

export interface ServicesInvoice {
  fptt?: string | null
  /** 0 under review, 1 issued, 2 refused. */
  status: 0 | 1 | 2
  /** Formatted for display. */
  createTime: string
  /** URL of the issued invoice. */
  htimage?: string | null
  /** Reason for the refusal. */
  bohuiyuanyin?: string | null
}

declare module 'contract' {
  interface Services {
    'POST invoice/addInvoice': { request: ServicesInvoiceRequest; response: null }
    'POST invoice/searchList': { request: { type: Code<1 | 2> }; response: ServicesInvoice[] | null }
  }
}
