/** All agreements, as HTML. */
export interface Agreements {
  privacyPolicy?: string | null
  /** For minors. */
  privacyContent?: string | null
  vipAgm?: string | null
  /** For shops. */
  shopAgm?: string | null
  /** For advertisers. */
  advAgreement?: string | null
  /** For members. Also used as the user agreement. */
  huiyuanAgreement?: string | null
  /** For third parties. */
  sanfangAgreement?: string | null
  /** Information about the mini-app. */
  platformMsg?: string | null
}

declare module 'contract' {
  interface Children {
    /** The request body is the plain string "1". */
    'POST /pmzAgreement/selectById': { request: '1'; response: Agreements }
  }
}
