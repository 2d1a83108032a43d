/** Agreements, as HTML. */
export interface AgreementTexts {
  /** Privacy policy. */
  yinsi: string
  /** User agreement. */
  denglu: string
  /** Third parties and the data that they receive. */
  disanfang: string
  /** Licences of the platform. */
  guanyu: string
  /** Agreements for repair masters and for housekeeping masters. */
  shifu: string
  jiazheng: string
}

declare module 'contract' {
  interface Services {
    'POST xieyi/searchXieYi': { response: AgreementTexts | null }
  }
}
