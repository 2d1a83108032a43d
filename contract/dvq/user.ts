import type { Id } from '../values'

/** The user as education knows them. Nobody keeps it: whoever needs it asks again. */
export interface EducationUser {
  /** The user's id on the whole business root. */
  id: Id
  username: string
  /** Address of the avatar. */
  header: string
  mobile: string
  /** What the wallet holds, in yuan. */
  money?: number | null
  /** 1: an approved teacher; anything else: not, or not yet. */
  isTeacher?: number | null
}

declare module 'contract' {
  interface Business {
    'POST dvq/user/getInfo': { answer: EducationUser | null }
  }
}
