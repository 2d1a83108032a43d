import type { Id } from '../values'

/** A bank card for withdrawals. */
export interface BankCardRecord {
  id: Id
  /** Up to 20 characters. */
  cardHolderName: string
  /** 16 to 19 digits. */
  cardNumber: string
  /** Name of the bank, as typed by the user. */
  cardType: string
  /** The phone number that the bank has on file for this card. */
  phone: string
}

declare module 'contract' {
  interface Account {
    'GET userBankCard/list': { response: BankCardRecord[] | null }
    'POST userBankCard/add': { request: Omit<BankCardRecord, 'id'>; response: null }
    /** Send all fields that were loaded, not only the changed ones. */
    'POST userBankCard/update': { request: BankCardRecord & { id: string }; response: null }
    'POST userBankCard/delete': { request: Pick<BankCardRecord, 'id'>; response: null }

    'POST bindAlipay': { request: { alipayAccount: string; alipayName: string }; response: null }
    /** `code` is the authorisation code that WeChat gave the app. */
    'POST updateWxAccount': { request: { code: string }; response: null }
    'POST deleteWX': { response: null }
  }
}
