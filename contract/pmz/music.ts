import type { Id } from '../values'

/** A track to put under a video. */
export interface Track {
  id: Id
  title: string
  singerName: string
  /** Address of the cover. */
  picture: string
  /** Address of the file; empty when there is none. */
  musicAddress?: string | null
  musicLength?: number | string | null
}

declare module 'contract' {
  interface Children {
    /** `title` searches. */
    'POST /pmzVideoMusic/selectPage': {
      ask: { pageNo: number; pageSize: number; title?: string }
      answer: { list: Track[]; total: number }
    }
  }
}
