import type { Id } from '../values'

/** A word from the platform to a member, newest first. */
export interface SystemNotice {
  id: Id
  text: string
  /** "2026-12-24 08:00:00", also with "/". */
  time: string
}

declare module 'contract' {
  interface Services {
    'GET message/searchByMid': { answer: SystemNotice[] | null }
    /** Marks them as read; `params` are their ids. */
    'POST message/updateIssurTrue': { ask: { params: Id[] }; answer: null }
  }
}
