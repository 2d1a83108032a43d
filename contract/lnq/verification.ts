/**
 * What proves who a user is. Whether it was accepted: `authStatus` of the profile, and a boolean under
 * `isRealNameVerified`.
 */
export interface RealName {
  realName: string
  /** The ID card number. */
  cardNo: string
  /** The side with the portrait. */
  cardPic1: string
  /** The side with the emblem. */
  cardPic2: string
}

/** What was read from an ID card, under the names that backends have for it; the side with the emblem gives none. */
export interface IdCardText extends Partial<Record<'name' | 'realName' | 'idName' | 'id_name', string | null>> {
  idCard?: string | null
  num?: string | null
  idNumber?: string | null
  cardNo?: string | null
}

declare module 'contract' {
  interface Dating {
    'GET /user/myUserAuth': { answer: Partial<RealName> | null }
    'POST /user/userAuth': { ask: RealName; answer: null }
    'POST /user/updateUserAuth': { ask: RealName; answer: null }
    /** `face`: the side with the portrait. */
    'POST /user/ocrIdcard': { ask: { imageUrl: string; side?: 'face' | 'back' }; answer: IdCardText | null }
  }
}
