import type { Id } from '../values'

export interface Notice {
  noticeId: Id
  /** 1 for a message to the user, anything else for an announcement. */
  noticeType: number
  /** Topic of a message: 3 article, 4 video, 5 the mini-app, anything else an order. */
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
