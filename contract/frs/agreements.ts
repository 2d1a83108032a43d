/** Terms for new advertisers and doctors, as HTML. */
export interface BusinessAgreements {
  /** Terms for advertisers. */
  frsguanggaoshangruzhu?: string | null
  /** Terms for doctors and nurses. */
  zvrayishengruzhu?: string | null
}

declare module 'contract' {
  interface Business {
    'GET xieyi/searchXieYi/1': { response: BusinessAgreements }
  }
}
