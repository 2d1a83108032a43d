/** A person in the business mini-app. */
export interface BusinessUser {
  id: string
  username: string
  header: string
  mobile: string
  /** The identity that the person acts in: 0 none, 1 entrepreneur, 2 boss. */
  identityLevel: 0 | 1 | 2
  /** 0 frozen. */
  status: 0 | 1
  goldCoin: number
}
