import type { Id } from '../values'

/** A notice from the platform. */
export interface SystemNotice {
  id: Id
  text: string
  /** Such as "2026-12-24 08:00". Some backends use "/" instead of "-". */
  time: string
}

declare module 'contract' {
  interface Services {
    'GET message/searchByMid': { response: SystemNotice[] | null }
    /** Marks notices as read. `params` are their ids. */
    'POST message/updateIssurTrue': { request: { params: Id[] }; response: null }
  }
}
