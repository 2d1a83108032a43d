import type { Id } from '../values'

/** An invoice that a user asked for. */
export interface Invoice {
  /** 1 for a company, 2 for a person or an institution. */
  type: 1 | 2
  /** 2 under review, 1 approved, 0 rejected. */
  status: 0 | 1 | 2 | '0' | '1' | '2'
  userId: Id
  /** To whom it is made out. */
  title?: string | null
  /** Companies need one. */
  taxNumber?: string | null
  openingBank?: string | null
  bankAccount?: string | null
  address?: string | null
  phone?: string | null
  /** Addresses of up to six pictures that show the payment, joined by ",". */
  payImg?: string | null
  createTime: string
  /** The invoice itself, once it is approved. */
  invoiceImg?: string | null
  /** Why it was rejected. */
  reason?: string | null
}

/** The invoice for an order in the shop. */
export interface ShopInvoice {
  /** 0 for a person or an institution, 1 for a company. */
  type: 0 | 1 | '0' | '1'
  title?: string | null
  /** The company's tax number. */
  consigneeNumber?: string | null
  openingBank?: string | null
  bankNumber?: string | null
  address?: string | null
  phone?: string | null
  shopOrderId: Id
  invoiceImg?: string | null
  createTime?: string | null
  /** When it was issued. */
  updateTime?: string | null
}

type ShopInvoiceForm = Omit<ShopInvoice, 'type' | 'shopOrderId' | 'invoiceImg' | 'createTime' | 'updateTime'> & {
  type: 0 | 1
  shopOrderId: string
}

declare module 'contract' {
  interface Children {
    'POST /pmzInvoice/save': {
      ask: Omit<Invoice, 'status' | 'createTime' | 'invoiceImg' | 'reason'> & { status: '2' }
      answer: null
    }
    /** Those of the one who asks. */
    'POST /pmzInvoice/list': { answer: Invoice[] | null }
    'POST /pmzShopOrderInvoice/selectList': { ask: { shopOrderId: Id }; answer: ShopInvoice[] }
    'POST /pmzShopOrderInvoice/save': { ask: ShopInvoiceForm; answer: null }
    'POST /pmzShopOrderInvoice/update': { ask: ShopInvoiceForm; answer: null }
  }
}
