import type { Id } from '../values'

export interface BusinessUser {
  id: Id
  username: string
  header: string
  mobile: string
  /** Current role: 0 none, 1 entrepreneur, 2 boss. */
  identityLevel: 0 | 1 | 2
  /** 0 if the account is frozen. */
  status: number
  /** Balance of coins. */
  goldCoin: number
}

declare module 'contract' {
  interface Business {
    'POST api/vaxi/user/getInfo': { response: BusinessUser }
    /**
     * Switches to the role of entrepreneur ("1") or boss ("2"). Refused if the caller isn't registered for this role.
     */
    'PUT api/user/context/identity/level': { request: { identityLevel: '1' | '2' }; response: null }
  }
}
