import type { Id, Listed } from '../values'

export interface BusinessNotice {
  id: Id
  title: string
  content: string
  /** "2026-12-23 09:05:00" */
  createTime: string
}

declare module 'contract' {
  interface Business {
    /** Notices to the member (`frsUserId`), from page 1. */
    'GET notice/my/page': {
      ask: { page: number; limit: number; platformType: 'frs' | 'zvra' | 'dvq'; userId: Id }
      answer: Listed<BusinessNotice>
    }
    /** How many they haven't read. */
    'GET notice/my/unreadCount': { ask: { platformType: 'zvra' | 'dvq' }; answer: number | string }
  }
}
