/** Texts with markup that people accept when they come in. */
export interface BusinessAgreements {
  frsguanggaoshangruzhu: string
  zvrayishengruzhu: string
}
