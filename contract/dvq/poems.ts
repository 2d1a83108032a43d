import type { Id, Listed } from '../values'

/** Taught in class or read outside class. */
export type ClassScope = '课内' | '课外'

/** Missing texts and URLs are empty strings. */
export interface PoemRecord {
  id: Id
  name: string
  dynasty: string
  /** Matches `author` in `PoemAuthor`. */
  author: string
  classScope: ClassScope
  /** Topic of the poem. */
  contentType: string
  /** Form of the poem. */
  structureType: string
  /** One verse per line. Line breaks may also be written as "\n". */
  context: string
  /** The same verses as a list. */
  contextList: { context: string }[]
  /** Sentences with their translation into modern Chinese. */
  translationList: { context: string; translation: string }[]
  appreciate: string
  /** URL of the recorded explanation. */
  audio: string
  /** URL of the recorded poem. */
  contextAudio: string
  /** URL of the recorded translation. */
  translationAudio: string
  /** URL of the recorded appreciation. */
  appreciateAudio: string
  /** URL of the picture shown with the recordings. */
  cover: string
}

export interface PoemAuthor {
  id: Id
  author: string
  /** URL of the portrait, or empty. */
  header: string
  intro: string
  /** URL of the picture above the author's poems. */
  outsideImg: string
}

/** Empty strings match everything. */
interface PoemFilter {
  classScope: ClassScope | ''
  /** Grade, such as "七年级". */
  classType: string
  semester: '上册' | '下册' | ''
  author: string
  name: string
  context: string
}

declare module 'contract' {
  interface Business {
    /** All authors in display order, or those whose name contains `author`. */
    'GET dvq/home/authorList': {
      request: { author?: string; page?: number; limit?: number }
      response: PoemAuthor[] | null
    }
    /** Poems that match the filter or the search text. */
    'GET dvq/home/poemList': {
      request: (PoemFilter | { keyWord: string }) & { page: number; limit: number }
      response: Listed<PoemRecord>
    }
  }
}
