/** What belongs to a textbook: units of knowledge points, as videos and slides. */
export interface ThinkTank {
  id: string
  title: string
  cover: string
  subject: string
  /** The volume. */
  semester: string
  /** The grade. */
  classType: string
  /** Of the textbook. */
  version: string
  /** 1: a favourite of the user. */
  isCollect: 0 | 1
}
