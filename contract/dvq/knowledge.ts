import type { Id } from '../values'

/** An article with pictures, or a video. */
export type KnowledgeType = '图文' | '视频'

/** Drafts have to be complete, too. */
interface KnowledgeForm {
  type: KnowledgeType
  /** Up to 100 characters. */
  title: string
  /** Text of the article or description of the video, up to 1000 characters. */
  description: string
  /** Name of a school subject, not its id. */
  subject: string
  /** URLs of up to 6 pictures of an article. */
  imgList: string[]
  /** Price in yuan, as typed. Empty or 0 if free. */
  acount: string
  /** 0 draft, 1 published. */
  drafts: 0 | 1
  /** URLs of the video and its cover, empty for articles. */
  video: { video: string; cover?: string }
}

export interface KnowledgeRecord extends Omit<KnowledgeForm, 'acount' | 'video'> {
  id: Id
  /** User id of the teacher. */
  userId: Id
  userName: string
  /** URL of the teacher's profile picture. */
  header: string
  acount?: string | null
  /** URLs of the video and its cover, empty or missing for articles. */
  video?: { video: string; cover: string } | null
  /** Formatted for display. */
  createTime: string
  /** Number of viewers. */
  hits?: number | null
  /** 0 if the caller still has to pay. Ignored for free articles and videos. */
  isLock?: number | null
}

declare module 'contract' {
  interface Business {
    'GET dvq/knowledge/:id': { response: KnowledgeRecord }
    'POST dvq/knowledge': { request: KnowledgeForm; response: null }
    /** Send all fields of the article or video, even unchanged ones. */
    'PUT dvq/knowledge': { request: Omit<KnowledgeRecord, 'video'> & Pick<KnowledgeForm, 'video'>; response: null }
    /** Deletes the caller's article or video. Refused if another user has bought it. */
    'DELETE dvq/knowledge/:id': { response: null }

    /** The caller's drafts, or the published articles or videos of a teacher. */
    'GET dvq/knowledge/list': {
      request: { type: KnowledgeType } & ({ drafts: 0 } | { userId: Id })
      response: KnowledgeRecord[] | null
    }
    'GET dvq/knowledge/user': { request: { type: KnowledgeType }; response: KnowledgeRecord[] | null }
    /** Published articles and videos of other users. `title` is the search text. */
    'GET dvq/knowledge/list/other': {
      request: { type?: KnowledgeType; subject?: string } | { title: string; page: number; limit: number }
      response: KnowledgeRecord[] | null
    }

    /** Articles or videos that the caller has viewed. An empty `subject` matches all. */
    'GET dvq/knowledge/read': { request: { type: KnowledgeType; subject: string }; response: KnowledgeRecord[] | null }
    /** Removes an article or video from the caller's history. */
    'DELETE dvq/knowledge/read': { query: { knowledgeId: Id }; response: null }
  }
}
