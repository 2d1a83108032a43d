import type { Id, Yuan } from '../values'

interface CourseForm {
  /** Up to 30 characters. */
  title: string
  /** Up to 500 characters. */
  detail: string
  video: string
  /** URL of the cover picture that the teacher chose. */
  cover: string
  /** Name of a school subject, not its id. */
  subject: string
  /** Whether the beginning of the video is free. */
  canPreview: boolean
  /** Length of the free part, in seconds. */
  tryLookTime?: number | string | null
  isPaid: boolean
  /** `null` for free courses. */
  amount: Yuan | null
}

export interface CourseRecord extends Omit<CourseForm, 'canPreview' | 'tryLookTime' | 'isPaid'> {
  id: Id
  /** User id of the teacher. */
  userId: Id
  /** URL of a still picture from the video. */
  videoCover: string
  /** If missing, the beginning is free when `tryLookTime` is above 0. */
  canPreview?: boolean | null
  tryLookTime?: number | null
  /** If missing, the course costs money when `amount` is above 0. */
  isPaid?: boolean | null
  /** 0 if the course is on sale. */
  state: number
  /** Number of viewers. */
  hits?: number | null
  /** 1 if the caller may watch the whole video. */
  isLock: 0 | 1
}

export interface CourseHits {
  id: Id
  hits: number
}

declare module 'contract' {
  interface Business {
    'GET dvq/teacher/course/:id': { response: CourseRecord }
    'POST dvq/teacher/course': { request: CourseForm; response: null }
    /** Send all fields of the course, even unchanged ones. */
    'PUT dvq/teacher/course': { request: Omit<CourseRecord, keyof CourseForm> & CourseForm; response: null }
    'PUT dvq/teacher/course/online/:id': { response: null }
    'PUT dvq/teacher/course/offline/:id': { response: null }

    /** Courses on sale or bought by the caller, filtered by subject, teacher or search text. */
    'GET dvq/teacher/course/list': {
      request: { subject?: string } | { userId: Id } | { keyword: string; page: number; limit: number }
      response: CourseRecord[] | null
    }
    /** Courses that the caller has published or bought. */
    'GET dvq/teacher/course/my': { request: { subject?: string }; response: CourseRecord[] | null }
  }
}
