/** Texts with markup that people accept when they come in. */
export interface BusinessAgreements {
  /** For ad dealers. */
  frsguanggaoshangruzhu?: string | null
  /** For doctors and nurses. */
  zvrayishengruzhu?: string | null
}

declare module 'contract' {
  interface Business {
    'GET xieyi/searchXieYi/1': { answer: BusinessAgreements }
  }
}
