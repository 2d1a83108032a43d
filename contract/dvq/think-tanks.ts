import type { Id } from '../values'

/** Identifies a textbook by its subject, volume, grade and edition. */
interface TextbookLabels {
  subject: string
  /** Volume of the textbook, such as "上册". */
  semester: string
  /** Grade, such as "七年级". */
  classType: string
  version: string
}

/** Learning material for a textbook. */
export interface ThinkTank extends TextbookLabels {
  id: Id
  title: string
  cover: string
  /** 1 if the caller has favourited it. */
  isCollect?: number | null
}

export interface ThinkTankUnit {
  /** Number of the textbook's unit. */
  unit: number | string
  /** In display order. */
  knowledgePoints: KnowledgePoint[]
}

/** A topic of a unit, taught in a video or on slides. */
export interface KnowledgePoint {
  id: Id
  /** "视频" for a video, anything else for slides. */
  type?: string | null
  title: string
  /** Short description. */
  detail: string
  cover: string
  /** URL of the video. */
  fileUrl?: string | null
}

export interface KnowledgePointSlides {
  title: string
  /** URLs in the order of the slides. */
  imageUrls: string[]
}

declare module 'contract' {
  interface Business {
    /** Returns the learning material for a textbook. Refused if there is none. `version` may be empty. */
    'GET dvq/thinktank/one': { request: TextbookLabels; response: { id: Id } }
    /**
     * Learning material that the caller can open, sorted by first purchase (0), last visit (1) or number of visits (2),
     * in descending order.
     */
    'GET dvq/thinktank/unlocked/list': { request: { compositeOrder?: 0 | 1 | 2 }; response: ThinkTank[] | null }
    /** Records that the caller has opened the learning material. */
    'GET dvq/thinktank/updateSelectTime': { request: { thinkTankId: Id }; response: null }
    /** Units of the learning material with this `id`. */
    'GET dvq/thinktank/knowledgepoints/:id': { response: ThinkTankUnit[] | null }
    'GET dvq/thinktank/knowledgepoint/:id': { response: KnowledgePointSlides | null }

    'GET dvq/thinktank/favorite/list': { response: ThinkTank[] | null }
    'POST dvq/thinktank/favorite': { query: { thinkTankId: Id }; request: { thinkTankId: Id }; response: null }
    'POST dvq/thinktank/unfavorite': { query: { thinkTankId: Id }; request: { thinkTankId: Id }; response: null }
  }
}
