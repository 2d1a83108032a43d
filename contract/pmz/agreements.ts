/** All agreements at once. Each is HTML. */
export interface Agreements {
  privacyPolicy?: string | null
  /** For minors. */
  privacyContent?: string | null
  vipAgm?: string | null
  /** For shops. */
  shopAgm?: string | null
  /** For advertisers. */
  advAgreement?: string | null
  /** For members; the user agreement as well. */
  huiyuanAgreement?: string | null
  /** For partners outside. */
  sanfangAgreement?: string | null
  /** About the mini-app. */
  platformMsg?: string | null
}

declare module 'contract' {
  interface Children {
    /** Asked with the bare text "1". */
    'POST /pmzAgreement/selectById': { ask: '1'; answer: Agreements }
  }
}
