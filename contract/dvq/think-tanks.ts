import type { Id } from '../values'

/** The textbook to which a think tank belongs, by the labels of four dictionaries. */
interface TextbookLabels {
  subject: string
  /** The volume. */
  semester: string
  /** The grade. */
  classType: string
  version: string
}

/** What belongs to a textbook: units of knowledge points. Users pay for days of it. */
export interface ThinkTank extends TextbookLabels {
  id: Id
  title: string
  /** Address of its picture. */
  cover: string
  /** 1: one of the user's favourites. */
  isCollect?: number | null
}

export interface ThinkTankUnit {
  /** Its number in the textbook. */
  unit: number | string
  /** In the order to show. */
  knowledgePoints: KnowledgePoint[]
}

/** A video, or a deck of slides. */
export interface KnowledgePoint {
  id: Id
  /** "视频": a video; anything else, also nothing: slides. */
  type?: string | null
  title: string
  /** One line. */
  detail: string
  /** Address of a picture. */
  cover: string
  /** Address of the video. */
  fileUrl?: string | null
}

export interface KnowledgePointSlides {
  title: string
  /** In the order of the slides. */
  imageUrls: string[]
}

declare module 'contract' {
  interface Business {
    /** The think tank of a textbook, refused when there is none. `version` may be empty. */
    'GET dvq/thinktank/one': { ask: TextbookLabels; answer: { id: Id } }
    /** What the user has paid for, in an order: 0 overall, 1 seen last, 2 seen most often. */
    'GET dvq/thinktank/unlocked/list': { ask: { compositeOrder?: 0 | 1 | 2 }; answer: ThinkTank[] | null }
    /** The user has opened it, which counts for those orders. */
    'GET dvq/thinktank/updateSelectTime': { ask: { thinkTankId: Id }; answer: null }
    /** `id` is the think tank's. */
    'GET dvq/thinktank/knowledgepoints/:id': { answer: ThinkTankUnit[] | null }
    'GET dvq/thinktank/knowledgepoint/:id': { answer: KnowledgePointSlides | null }

    'GET dvq/thinktank/favorite/list': { answer: ThinkTank[] | null }
    /** The id travels twice, in the address and in the body. */
    'POST dvq/thinktank/favorite': { query: { thinkTankId: Id }; ask: { thinkTankId: Id }; answer: null }
    'POST dvq/thinktank/unfavorite': { query: { thinkTankId: Id }; ask: { thinkTankId: Id }; answer: null }
  }
}
