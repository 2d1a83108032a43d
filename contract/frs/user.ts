import type { Id } from '../values'

/** A person in the business mini-app. */
export interface BusinessUser {
  /** `frsUserId` in the stored record "userid". */
  id: Id
  username: string
  header: string
  mobile: string
  /** The identity that the person acts in: 0 none, 1 entrepreneur, 2 boss. */
  identityLevel: 0 | 1 | 2
  /** 0 frozen; any other value is usable. */
  status: number
  /** Coins that they have earned. */
  goldCoin: number
}

declare module 'contract' {
  interface Business {
    /** The one whom the token names. */
    'POST api/vaxi/user/getInfo': { answer: BusinessUser }
    /** "1" to the entrepreneur, "2" to the boss; refused to those who haven't come in as one. */
    'PUT api/user/context/identity/level': { ask: { identityLevel: '1' | '2' }; answer: null }
  }
}
