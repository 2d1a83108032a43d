/** The texts that people agree to, as HTML. */
export interface AgreementTexts {
  /** Privacy rules. */
  yinsi: string
  /** User agreement. */
  denglu: string
  /** Partners and what they receive. */
  disanfang: string
  /** The platform's qualifications. */
  guanyu: string
  /** Work agreement of repair masters, and of housekeeping masters. */
  shifu: string
  jiazheng: string
}

declare module 'contract' {
  interface Services {
    'POST xieyi/searchXieYi': { answer: AgreementTexts | null }
  }
}
