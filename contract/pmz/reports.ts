import type { Id } from '../values'

/** Something that a user finds wrong: a video, an article or another user. */
export interface Report {
  status: 0
  /** The reported record's province, city and district codes; missing for videos. */
  area?: string
  /** What is wrong, at most 300 characters. */
  content: string
  /** Who reports it. */
  createUserId: Id
  /** 0 advertising, 1 violence, 2 infringement, 3 indecency, 4 politics, 5 harmful content, 6 harassment. */
  rid: 0 | 1 | 2 | 3 | 4 | 5 | 6
  /** What is reported, by the id of the video, the article or the user. */
  videoId: Id
  /** Whose it is. */
  videoUserId: Id
  /** 0 a video, 1 an article, 2 a user. */
  type: 0 | 1 | 2
  /** 1: the video is an advertisement. */
  isAdv?: 0 | 1
  /** Addresses of one to six pictures that show it, joined by ",". */
  img: string
}

declare module 'contract' {
  interface Children {
    'POST /pmzVideoContentReport/save': { ask: Report; answer: null }
  }
}
