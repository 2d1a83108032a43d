import type { Code } from '../values'

/** What an invoice request says; fields that nobody touched are missing. */
export interface ServicesInvoiceRequest {
  /** 1 for a person or a public institution, 2 for an enterprise. */
  ttlx: 1 | 2
  /** From which form it comes. */
  type: Code<1 | 2>
  /** To whom the invoice is made out. */
  fptt?: string
  /** Tax number. */
  sh?: string
  /** Bank, and the account there. */
  khyh?: string
  yhzh?: string
  /** Address and phone of the enterprise. */
  qydz?: string
  qydh?: string
  /** Proofs of payment: up to 6 addresses joined by ",". */
  image?: string
}

/** An invoice that a member has asked for. */
export interface ServicesInvoice {
  fptt?: string | null
  /** 0 the staff looks at it, 1 issued, 2 refused. */
  status: 0 | 1 | 2
  /** As it is shown. */
  createTime: string
  /** Address of the issued invoice. */
  htimage?: string | null
  /** Why it was refused. */
  bohuiyuanyin?: string | null
}

declare module 'contract' {
  interface Services {
    'POST invoice/addInvoice': { ask: ServicesInvoiceRequest; answer: null }
    'POST invoice/searchList': { ask: { type: Code<1 | 2> }; answer: ServicesInvoice[] | null }
  }
}
