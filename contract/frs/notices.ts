import type { Id, Listed } from '../values'

export interface BusinessNotice {
  id: Id
  title: string
  content: string
  /** Such as "2026-12-23 09:05:00". */
  createTime: string
}

declare module 'contract' {
  interface Business {
    /** Returns the caller's notices and marks them as read. `userId` is the caller's id in the business backend. */
    'GET notice/my/page': {
      request: { page: number; limit: number; platformType: 'frs' | 'zvra' | 'dvq'; userId: Id }
      response: Listed<BusinessNotice>
    }
    'GET notice/my/unreadCount': { request: { platformType: 'zvra' | 'dvq' }; response: number | string }
  }
}
