/** A video that a teacher sells, with a part to try. */
export interface CourseRecord {
  id: string
  /** The teacher. */
  userId: string
  title: string
  detail: string
  video: string
  cover: string
  /** A picture out of the video, for its form. */
  videoCover: string
  subject: string
  canPreview: boolean
  /** How many seconds are free. */
  tryLookTime: number
  isPaid: boolean
  /** In yuan; nothing for a free course. */
  amount: string | null
  /** 0 on sale; anything else: taken down. */
  state: number
  /** How many have watched it. */
  hits: number
  /** 1: the viewer may watch all of it. */
  isLock: 0 | 1
}
