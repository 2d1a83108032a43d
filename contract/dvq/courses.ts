import type { Id, Yuan } from '../values'

/** What a teacher writes in the form. */
interface CourseForm {
  /** At most 30 characters. */
  title: string
  /** At most 500 characters. */
  detail: string
  /** Address of the video. */
  video: string
  /** Address of the picture that the teacher chose. */
  cover: string
  /** The name of a school subject, not its id. */
  subject: string
  /** Whether a part may be watched for nothing. */
  canPreview: boolean
  /** How many seconds of it; text when it was typed. */
  tryLookTime?: number | string | null
  isPaid: boolean
  /** Null when it costs nothing. */
  amount: Yuan | null
}

/** A video that a teacher sells. */
export interface CourseRecord extends Omit<CourseForm, 'canPreview' | 'tryLookTime' | 'isPaid'> {
  id: Id
  /** The teacher's user id. */
  userId: Id
  /** Address of a picture out of the video, for its form. */
  videoCover: string
  /** Missing: whether `tryLookTime` has seconds. */
  canPreview?: boolean | null
  tryLookTime?: number | null
  /** Missing: whether `amount` is above 0. */
  isPaid?: boolean | null
  /** 0 on sale; anything else: taken down. */
  state: number
  /** How many have watched it. */
  hits?: number | null
  /** For the one who asks; 1: all of it may be watched. */
  isLock: 0 | 1
}

/** The app event `updateCourseHits`: the page of a course tells lists what it has learnt, when it closes. */
export interface CourseHits {
  id: Id
  hits: number
}

declare module 'contract' {
  interface Business {
    'GET dvq/teacher/course/:id': { answer: CourseRecord }
    'POST dvq/teacher/course': { ask: CourseForm; answer: null }
    /** The record as it was read, with the changes. */
    'PUT dvq/teacher/course': { ask: Omit<CourseRecord, keyof CourseForm> & CourseForm; answer: null }
    /** Puts it on sale. */
    'PUT dvq/teacher/course/online/:id': { answer: null }
    /** Takes it down. */
    'PUT dvq/teacher/course/offline/:id': { answer: null }

    /**
     * All on sale, and what the user has bought: those of a subject, of a teacher, or what a search finds. `subject` is
     * empty without subjects.
     */
    'GET dvq/teacher/course/list': {
      ask: { subject?: string } | { userId: Id } | { keyword: string; page: number; limit: number }
      answer: CourseRecord[] | null
    }
    /** What the user has made or bought. */
    'GET dvq/teacher/course/my': { ask: { subject?: string }; answer: CourseRecord[] | null }
  }
}
