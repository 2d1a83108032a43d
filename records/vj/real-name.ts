/** What an account has proved about its owner. */
export interface RealNameRecord {
  id: string
  name: string
  idCard: string
  sex: string
  birth: string
  positiveIdentity: string
  negativeIdentity: string
  /** 1 approved; 0 before the fee is paid and the papers are checked. */
  status: 0 | 1
}
