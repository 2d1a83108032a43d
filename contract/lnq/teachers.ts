import type { Code, Id } from '../values'
import type { Page, PageAsk } from './profiles'

/** An emotion teacher, whom members can ask for advice. */
export interface Teacher {
  teacherId: Id
  /** In lists, instead of `teacherId`. */
  id?: Id | null
  /** The teacher's account: chats and favourites name it. */
  userId: Id
  /** 1 ordinary, 2 gold. */
  level: Code<1 | 2>
  name: string
  /** In lists, instead of `name`. */
  nickName?: string | null
  /** One line. */
  title?: string | null
  /** A text has "|" between its entries. */
  qualification?: string | string[] | null
  /** Fields of expertise, in the same form. */
  industry?: string | string[] | null
  /** How the teacher sees the work. */
  idea?: string | null
  photo?: string | null
  headImage?: string | null
  avatar?: string | null
  /** 1 male, 2 female. */
  gender?: Code<1 | 2> | null
}

declare module 'contract' {
  interface Dating {
    'POST /teacher/page': { ask: PageAsk & { level: '1' | '2' }; answer: Page<Teacher> }
    'GET /teacher/getTeacherById': { ask: { teacherId: Id }; answer: Teacher }
    /** One teacher, or messages to one. */
    'POST /teacher/randomTeacher': { answer: Teacher | { recvId: Id }[] }
    /** Whom the user looked at. */
    'GET /teacher/visitTeacher': { answer: Teacher[] | null }
    /** The user's favourites. */
    'GET /collect/collectedTeacher': { answer: Teacher[] | null }
  }
}
