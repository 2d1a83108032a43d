import type { Id } from '../values'

/** What someone tells who applies to teach. */
interface TeacherApplication {
  /** At most 20 characters. */
  name: string
  /** Digits, as typed. */
  age: string
  sex: '男' | '女'
  /** Address of a picture of the qualification certificate. */
  teacherCertification: string
  /** Addresses of pictures, 1 to 5. */
  honorCertificateList: string[]
  /** At most 200 characters. */
  intro: string
}

/** A teacher, or someone who applies to be one. */
export interface TeacherRecord extends TeacherApplication {
  id: Id
  /** 2: the application was rejected, and may be sent again. */
  state: number
  /** Address of the avatar, which the backend fills in. */
  header: string
}

declare module 'contract' {
  interface Business {
    /** The user's own record, refused without an application; with `userId` that of a teacher, for everybody. */
    'GET dvq/teacher': { ask: { userId?: Id }; answer: Partial<TeacherRecord> }
    'POST dvq/teacher/apply': { ask: TeacherApplication; answer: null }
    /** A rejected application once more; `id` and `state` as they were read. */
    'PUT dvq/teacher/update': { ask: TeacherApplication & Pick<TeacherRecord, 'id' | 'state'>; answer: null }
    /**
     * Any answer that isn't empty means that the user's name is verified here, which an application needs. The account's
     * own verification is another one.
     */
    'POST dvq/user/getRenzhengByPhone': { answer: object | null }
  }
}
