export interface BankCardRecord {
  id: string
  cardHolderName: string
  cardNumber: string
  /** The bank's name. */
  cardType: string
  phone: string
}
