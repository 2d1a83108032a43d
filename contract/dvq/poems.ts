import type { Id, Listed } from '../values'

/** Taught in class, or read outside of it. */
export type ClassScope = '课内' | '课外'

/** A poem; what isn't there is empty. */
export interface PoemRecord {
  id: Id
  name: string
  dynasty: string
  /** The same text as `author` of the `PoemAuthor`. */
  author: string
  classScope: ClassScope
  /** What it is about, and its form. */
  contentType: string
  structureType: string
  /** A line of verse on each line; breaks may also be written as "\n". */
  context: string
  /** The same lines. */
  contextList: { context: string }[]
  /** Sentences with their modern rendering. */
  translationList: { context: string; translation: string }[]
  appreciate: string
  /** Addresses of readings: an explanation, the poem, its translation, its appreciation. */
  audio: string
  contextAudio: string
  translationAudio: string
  appreciateAudio: string
  /** Address of the picture beside a reading. */
  cover: string
}

export interface PoemAuthor {
  id: Id
  author: string
  /** Address of a portrait; empty without one. */
  header: string
  intro: string
  /** Address of the picture above the author's poems. */
  outsideImg: string
}

/** Empty texts leave poems unfiltered. */
interface PoemFilter {
  classScope: ClassScope | ''
  /** The grade: "一年级" to "六年级", "七年级" to "九年级", "高一" to "高三". */
  classType: string
  semester: '上册' | '下册' | ''
  author: string
  name: string
  context: string
}

declare module 'contract' {
  interface Business {
    /** All, in the order to show, or what a search by name finds. */
    'GET dvq/home/authorList': {
      ask: { author?: string; page?: number; limit?: number }
      answer: PoemAuthor[] | null
    }
    /** Filtered, or searched with one word. */
    'GET dvq/home/poemList': {
      ask: (PoemFilter | { keyWord: string }) & { page: number; limit: number }
      answer: Listed<PoemRecord>
    }
  }
}
