import type { Id } from '../values'

interface TeacherApplication {
  /** Up to 20 characters. */
  name: string
  /** In years, as typed. */
  age: string
  sex: '男' | '女'
  /** URL of a picture of the teaching certificate. */
  teacherCertification: string
  /** URLs of 1 to 5 pictures of awards. */
  honorCertificateList: string[]
  /** Up to 200 characters. */
  intro: string
}

/** A teacher or an applicant. */
export interface TeacherRecord extends TeacherApplication {
  id: Id
  /** 2 if the application was rejected. The applicant can then apply again. */
  state: number
  /** URL of the profile picture. */
  header: string
}

declare module 'contract' {
  interface Business {
    /** Returns a teacher or, without `userId`, the caller's own application. */
    'GET dvq/teacher': { request: { userId?: Id }; response: Partial<TeacherRecord> }
    'POST dvq/teacher/apply': { request: TeacherApplication; response: null }
    /** Sends a rejected application again. */
    'PUT dvq/teacher/update': { request: TeacherApplication & Pick<TeacherRecord, 'id' | 'state'>; response: null }
    /** Returns the caller's identity verification, or `null`. Only verified users can apply as teachers. */
    'POST dvq/user/getRenzhengByPhone': { response: object | null }
  }
}
