/** Data for identity verification. */
export interface RealName {
  realName: string
  /** Number of the identity card. */
  cardNo: string
  /** Picture of the identity card's side with the portrait. */
  cardPic1: string
  /** Picture of the identity card's side with the emblem. */
  cardPic2: string
}

/** Text recognised on an identity card. Backends use different names for the same field. */
export interface IdCardText extends Partial<Record<'name' | 'realName' | 'idName' | 'id_name', string | null>> {
  idCard?: string | null
  num?: string | null
  idNumber?: string | null
  cardNo?: string | null
}

declare module 'contract' {
  interface Dating {
    'GET /user/myUserAuth': { response: Partial<RealName> | null }
    'POST /user/userAuth': { request: RealName; response: null }
    'POST /user/updateUserAuth': { request: RealName; response: null }
    /** `face` is the side with the portrait. */
    'POST /user/ocrIdcard': { request: { imageUrl: string; side?: 'face' | 'back' }; response: IdCardText | null }
  }
}
