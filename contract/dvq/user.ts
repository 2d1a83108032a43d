import type { Id } from '../values'

export interface EducationUser {
  id: Id
  username: string
  /** URL of the profile picture. */
  header: string
  mobile: string
  /** Balance in yuan. */
  money?: number | null
  /** 1 for approved teachers. */
  isTeacher?: number | null
}

declare module 'contract' {
  interface Business {
    'POST dvq/user/getInfo': { response: EducationUser | null }
  }
}
