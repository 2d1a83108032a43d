/** Legal texts of the mini-app, as HTML. */
export interface Agreements {
  privacyPolicy?: string | null
  /** Privacy policy for minors. */
  privacyContent?: string | null
  vipAgm?: string | null
  /** Agreement for shops. */
  shopAgm?: string | null
  /** Agreement for advertisers. */
  advAgreement?: string | null
  /** User agreement. */
  huiyuanAgreement?: string | null
  /** Third parties and the data that they receive. */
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
