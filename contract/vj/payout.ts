import type { Id } from '../values'

/** A card that withdrawals can go to. */
export interface BankCardRecord {
  id: Id
  /** At most 20 characters. */
  cardHolderName: string
  /** 16 to 19 characters. */
  cardNumber: string
  /** The bank's name, as the user typed it. */
  cardType: string
  /** The number that the bank has for this card. */
  phone: string
}

declare module 'contract' {
  interface Account {
    'GET userBankCard/list': { answer: BankCardRecord[] | null }
    'POST userBankCard/add': { ask: Omit<BankCardRecord, 'id'>; answer: null }
    /** The whole record as it came, with whatever else was in it. */
    'POST userBankCard/update': { ask: BankCardRecord & { id: string }; answer: null }
    'POST userBankCard/delete': { ask: Pick<BankCardRecord, 'id'>; answer: null }

    'POST bindAlipay': { ask: { alipayAccount: string; alipayName: string }; answer: null }
    /** `code`: what WeChat gave the app when the user agreed. The backend fetches the rest there. */
    'POST updateWxAccount': { ask: { code: string }; answer: null }
    'POST deleteWX': { answer: null }
  }
}
