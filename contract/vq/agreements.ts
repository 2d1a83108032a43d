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
  /** Agreement for repair masters. */
  shifu: string
  /** Agreement for housekeeping masters. */
  jiazheng: string
}

declare module 'contract' {
  interface Services {
    'POST xieyi/searchXieYi': { response: AgreementTexts | null }
  }
}
