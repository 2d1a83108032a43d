/** Someone in the education mini-app, as its pages ask for them. */
export interface EducationUser {
  id: string
  username: string
  header: string
  mobile: string
  /** What they have earned, in yuan. */
  money: number
  /** 1: admitted as a teacher. */
  isTeacher: 0 | 1
}

/** A movement in the wallet. */
export interface EducationBill {
  id: string
  name: string
  createDate: string
  /** In yuan, below 0 when money went out. */
  num: number
  /** What was left then. */
  blance: number
}
