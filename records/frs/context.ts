/** What people tell of themselves in business. */
export interface BusinessContext {
  name: string
  phone: string
  header: string
  /** 2 a woman. */
  sex: 1 | 2
  birthday: string
  /** Personal strengths. */
  introduction: string
}
