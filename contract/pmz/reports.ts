import type { Id } from '../values'

/** A report about a video, an article or a user. */
export interface Report {
  status: 0
  /** Comma-separated codes of the reported user's province, city and district, if they are known. */
  area?: string
  /** Description, up to 300 characters. */
  content: string
  /** User who sends the report. */
  createUserId: Id
  /** 0 advertising, 1 violence, 2 copyright, 3 indecency, 4 politics, 5 harmful content, 6 harassment. */
  rid: 0 | 1 | 2 | 3 | 4 | 5 | 6
  /** Id of the reported video, article or user. */
  videoId: Id
  /** User id of the author, or of the reported user. */
  videoUserId: Id
  /** 0 video, 1 article, 2 user. */
  type: 0 | 1 | 2
  /** 1 if the video is an advertisement. */
  isAdv?: 0 | 1
  /** One to six comma-separated URLs of screenshots. */
  img: string
}

declare module 'contract' {
  interface Children {
    'POST /pmzVideoContentReport/save': { request: Report; response: null }
  }
}
