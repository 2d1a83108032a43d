import type { Id } from '../values'

/** What the mini-app tells a user. */
export interface Notice {
  noticeId: Id
  /** 1 a message, of the kind that `jump` tells; any other value an announcement. */
  noticeType: number
  /** 3 about an article, 4 a video, 5 the mini-app; any other value an order. */
  jump?: number | null
  /** 0 unread. */
  ifRead: number
  createTime: string
  /** HTML */
  noticeContent: string
}

declare module 'contract' {
  interface Children {
    'GET /notice/getAll': { ask: { page: number; pageSize: number }; answer: { list: Notice[] } }
    'POST /notice/readAll': { answer: null }
    'POST /notice/readNotice': { ask: { noticeId: Id }; answer: null }
    'POST /notice/removeById': { ask: { noticeId: Id }; answer: null }
  }
}
