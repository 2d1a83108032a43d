/** A master as lists show them. */
export interface MasterRow {
  waiterId: string
  waiterMemberId: string
  waiterName: string
  waiterHeader: string
  waiterPhone: string
  waiterAge?: number
  waiterExperience: string
  waiterXueli: string
  waiterProvince: string
  waiterCity: string
  waiterCounty: string
  waiterKeyWords: string[]
}
