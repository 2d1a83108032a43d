import type { Id } from '../values'

/** A bank card for withdrawals. */
export interface BankCardRecord {
  id: Id
  /** Up to 20 characters. */
  cardHolderName: string
  /** 16 to 19 characters. */
  cardNumber: string
  /** Name of the bank, as typed by the user. */
  cardType: string
  /** The phone number that the bank has on file for this card. */
  phone: string
}

declare module 'contract' {
  interface Account {
    'GET userBankCard/list': { answer: BankCardRecord[] | null }
    'POST userBankCard/add': { ask: Omit<BankCardRecord, 'id'>; answer: null }
    /** Replaces the whole record, so send all fields that were loaded. */
    'POST userBankCard/update': { ask: BankCardRecord & { id: string }; answer: null }
    'POST userBankCard/delete': { ask: Pick<BankCardRecord, 'id'>; answer: null }

    'POST bindAlipay': { ask: { alipayAccount: string; alipayName: string }; answer: null }
    /** `code` is the authorisation code that WeChat gave the app. The backend exchanges it for the account. */
    'POST updateWxAccount': { ask: { code: string }; answer: null }
    'POST deleteWX': { answer: null }
  }
}
