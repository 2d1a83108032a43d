import type { Id } from '../values'

/** An article with pictures, or a video. */
export type KnowledgeType = '图文' | '视频'

/** What a teacher writes in the form; a draft needs as much as what is published. */
interface KnowledgeForm {
  type: KnowledgeType
  /** At most 100 characters. */
  title: string
  /** The text of an article, or the words under a video; at most 1000 characters. */
  description: string
  /** The name of a school subject, not its id. */
  subject: string
  /** Addresses of an article's pictures, at most 6; lists show the first. */
  imgList: string[]
  /** What reading costs, in yuan, as typed; empty or 0: nothing. */
  acount: string
  /** 0 a draft, 1 published. */
  drafts: 0 | 1
  /** Its address is empty with an article. */
  video: { video: string }
}

/** An article or a video that a teacher has made. */
export interface KnowledgeRecord extends Omit<KnowledgeForm, 'acount' | 'video'> {
  id: Id
  /** The teacher's user id. */
  userId: Id
  userName: string
  /** Address of the teacher's avatar. */
  header: string
  acount?: string | null
  /** Addresses of a video and of its cover, which the backend makes; missing with an article. */
  video?: { video: string; cover: string } | null
  /** Shown as it is. */
  createTime: string
  /** How many have read it. */
  hits?: number | null
  /** For the one who asks; 0: a price, if there is one, is still to be paid. */
  isLock?: number | null
}

declare module 'contract' {
  interface Business {
    'GET dvq/knowledge/:id': { answer: KnowledgeRecord }
    /** `msg` tells the user about success too. */
    'POST dvq/knowledge': { ask: KnowledgeForm; answer: null }
    /** The record as it was read, with the changes. */
    'PUT dvq/knowledge': { ask: Omit<KnowledgeRecord, 'video'> & Pick<KnowledgeForm, 'video'>; answer: null }
    /** Only the teacher who made it. */
    'DELETE dvq/knowledge/:id': { answer: null }

    /** The user's own drafts, or what one teacher has published. */
    'GET dvq/knowledge/list': {
      ask: { type: KnowledgeType } & ({ drafts: 0 } | { userId: Id })
      answer: KnowledgeRecord[] | null
    }
    /** What the user has made. */
    'GET dvq/knowledge/user': { ask: { type: KnowledgeType }; answer: KnowledgeRecord[] | null }
    /** What other teachers have published: all of it, that of a subject, or what a search by title finds. */
    'GET dvq/knowledge/list/other': {
      ask: { type?: KnowledgeType; subject?: string } | { title: string; page: number; limit: number }
      answer: KnowledgeRecord[] | null
    }

    /** What the user has read. `subject` is empty when there are no subjects. */
    'GET dvq/knowledge/read': { ask: { type: KnowledgeType; subject: string }; answer: KnowledgeRecord[] | null }
    /** Forgets that the user has read it. */
    'DELETE dvq/knowledge/read': { query: { knowledgeId: Id }; answer: null }
  }
}
