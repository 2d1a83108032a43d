import type { Id } from '../values'

export interface Invoice {
  /** 1 company, 2 person or public institution. */
  type: 1 | 2
  /** 2 under review, 1 approved, 0 refused. */
  status: 0 | 1 | 2 | '0' | '1' | '2'
  userId: Id
  /** Name of the recipient. */
  title?: string | null
  /** Required for companies. */
  taxNumber?: string | null
  openingBank?: string | null
  bankAccount?: string | null
  address?: string | null
  phone?: string | null
  /** Up to 6 comma-separated URLs of payment screenshots. */
  payImg?: string | null
  createTime: string
  /** URL of the invoice. Empty until the request is approved. */
  invoiceImg?: string | null
  /** Reason for the refusal. */
  reason?: string | null
}

export interface ShopInvoice {
  /** 0 person or public institution, 1 company. */
  type: 0 | 1 | '0' | '1'
  title?: string | null
  /** Tax number of the company. */
  consigneeNumber?: string | null
  openingBank?: string | null
  bankNumber?: string | null
  address?: string | null
  phone?: string | null
  shopOrderId: Id
  invoiceImg?: string | null
  createTime?: string | null
  /** Date of issue. */
  updateTime?: string | null
}

type ShopInvoiceForm = Omit<ShopInvoice, 'type' | 'shopOrderId' | 'invoiceImg' | 'createTime' | 'updateTime'> & {
  type: 0 | 1
  shopOrderId: string
}

declare module 'contract' {
  interface Children {
    'POST /pmzInvoice/save': {
      request: Omit<Invoice, 'status' | 'createTime' | 'invoiceImg' | 'reason'> & { status: '2' }
      response: null
    }
    /** The caller's invoices. */
    'POST /pmzInvoice/list': { response: Invoice[] | null }
    'POST /pmzShopOrderInvoice/selectList': { request: { shopOrderId: Id }; response: ShopInvoice[] }
    'POST /pmzShopOrderInvoice/save': { request: ShopInvoiceForm; response: null }
    'POST /pmzShopOrderInvoice/update': { request: ShopInvoiceForm; response: null }
  }
}
