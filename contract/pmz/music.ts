import type { Id } from '../values'

/** A music track for videos. */
export interface Track {
  id: Id
  title: string
  singerName: string
  /** URL of the cover. */
  picture: string
  /** URL of the audio file, or empty. */
  musicAddress?: string | null
  musicLength?: number | string | null
}

declare module 'contract' {
  interface Children {
    /** `title` is the search text. */
    'POST /pmzVideoMusic/selectPage': {
      request: { pageNo: number; pageSize: number; title?: string }
      response: { list: Track[]; total: number }
    }
  }
}
