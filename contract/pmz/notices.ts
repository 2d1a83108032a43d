import type { Id } from '../values'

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
    'GET /notice/getAll': { request: { page: number; pageSize: number }; response: { list: Notice[] } }
    'POST /notice/readAll': { response: null }
    'POST /notice/readNotice': { request: { noticeId: Id }; response: null }
    'POST /notice/removeById': { request: { noticeId: Id }; response: null }
  }
}
