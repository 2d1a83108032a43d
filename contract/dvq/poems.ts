import type { Id, Listed } from '../values'

/** Whether a poem is read in class or outside class. */
export type ClassScope = '课内' | '课外'

/** Missing texts and URLs are empty strings. */
export interface PoemRecord {
  id: Id
  name: string
  dynasty: string
  /** Name of the poet. */
  author: string
  classScope: ClassScope
  /** Topic of the poem. */
  contentType: string
  /** Form of the poem. */
  structureType: string
  /** Text of the poem, one verse per line. */
  context: string
  /** The verses of the poem, one per entry. */
  contextList: { context: string }[]
  /** Sentences with their translation into modern Chinese. */
  translationList: { context: string; translation: string }[]
  appreciate: string
  /** URL of a recorded explanation of the poem. */
  audio: string
  /** URL of a recording of the poem. */
  contextAudio: string
  /** URL of a recording of the translation. */
  translationAudio: string
  /** URL of a recording of the text in `appreciate`. */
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
  /** URL of the picture shown above the list of the author's poems. */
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
    /** All poets, or those whose name contains `author`. */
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
