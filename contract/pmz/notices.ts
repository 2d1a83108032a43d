import type { Id } from '../values'

/** A notice for a user. */
export interface Notice {
  noticeId: Id
  /** 1 for messages about the topic in `jump`, anything else for announcements. */
  noticeType: number
  /** 3 article, 4 video, 5 the mini-app, anything else an order. */
  jump?: number | null
  /** 0 if unread. */
  ifRead: number
  createTime: string
  /** HTML. */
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
