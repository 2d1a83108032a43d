/** Agreements, as HTML. */
export interface AgreementTexts {
  /** Privacy policy. */
  yinsi: string
  /** User agreement. */
  denglu: string
  /** Types of partner companies and the data that they receive. */
  disanfang: string
  /** Licences of the platform and its service providers. */
  guanyu: string
  /** Agreement for masters (tradespeople) who do repairs. */
  shifu: string
  /** Agreement for providers of housekeeping. */
  jiazheng: string
}

declare module 'contract' {
  interface Services {
    'POST xieyi/searchXieYi': { response: AgreementTexts | null }
  }
}
