import type { Code, Id } from '../values'
import type { Page, PageQuery } from './profiles'

export interface Teacher {
  teacherId: Id
  /** Used if `teacherId` is empty. */
  id?: Id | null
  /** User id of the teacher, used for chats and favourites. */
  userId: Id
  /** 1 ordinary, 2 gold. */
  level: Code<1 | 2>
  name: string
  /** Shown instead of `name` in the lists of viewed and favourite teachers. */
  nickName?: string | null
  /** Short description. */
  title?: string | null
  /** If it is a string, entries are separated by "|". */
  qualification?: string | string[] | null
  /** Fields of expertise. If it is a string, entries are separated by "|". */
  industry?: string | string[] | null
  /** The teacher's approach. */
  idea?: string | null
  photo?: string | null
  headImage?: string | null
  avatar?: string | null
  /** 1 male, 2 female. */
  gender?: Code<1 | 2> | null
}

declare module 'contract' {
  interface Dating {
    'POST /teacher/page': { request: PageQuery & { level: '1' | '2' }; response: Page<Teacher> }
    'GET /teacher/getTeacherById': { request: { teacherId: Id }; response: Teacher }
    /**
     * Returns a random teacher to whom the caller may write, or a list in which `recvId` is the teacher's user id. Without
     * such a teacher, the list is empty.
     */
    'POST /teacher/randomTeacher': { response: Teacher | { recvId: Id }[] }
    /** Teachers whom the caller has viewed. */
    'GET /teacher/visitTeacher': { response: Teacher[] | null }
    /** The caller's favourite teachers. */
    'GET /collect/collectedTeacher': { response: Teacher[] | null }
  }
}
