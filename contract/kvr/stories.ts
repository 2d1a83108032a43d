import type { Id } from '../values'

/** A folk story. */
export interface FolkStory {
  id: Id
  /** Only where the host lists its user's favourites: the story's id; `id` is then the collect record's. */
  articleId?: Id
  /** Id of its kind. */
  type: Id
  title: string
  /** The summary. */
  abs?: string | null
  /** Rich text. */
  content: string
  /** Addresses: the cover on the home tab; in the lists a wide or a square one, never both. */
  coverImage: string
  coverImage2?: string | null
  coverImage3?: string | null
  /** 1 the user has collected the story. */
  flag?: number | '' | null
  /** How many users have collected it. */
  num: number
  /** Id of the user's collect record; the pages add it. */
  quxiaoid?: Id
}

/** A tab above the stories. `level` 1 holds every story, any other one kind. */
export interface FolkStoryKind {
  id: Id
  name: string
  level: number
}

/** A story in the user's collection. */
export interface CollectedStory {
  /** Id of the collect record. */
  id: Id
  articleId: Id
  type: Id
  title: string
  coverImage: string
  /** When it was collected; shown as it is. */
  createTimeDate: string
}

interface StoryPage {
  records: FolkStory[]
  total: number
}
/** Guests have no `userId`; `p_no` counts from 1. */
interface StoryQuery {
  userId?: Id
  condition: string
  p_no: number
  p_size: number
}

declare module 'contract' {
  interface FamilyRoots {
    /** Stories by their text; `code` 500 when there are none. */
    'GET article/queryNews': { ask: StoryQuery & { type?: Id }; answer: StoryPage | null }
    /** Stories of one kind; `code` 500 when there are none. */
    'GET article/queryNewsD': { ask: StoryQuery & { type: Id }; answer: StoryPage | null }
    /** Stories of every kind, with the kinds. */
    'GET article/queryNewsG': { ask: StoryQuery; answer: { articleTypes: FolkStoryKind[]; articles: StoryPage } }
    'GET article/queryNewsDetails': { ask: { userId?: Id; type: Id; id: Id }; answer: FolkStory | null }

    /** Answers the id of the collect record. */
    'GET article/saveArticleCollect': { ask: { userId?: Id; articleId: Id }; answer: { id: Id } | null }
    /** `articleId` is the story's. `msg` is shown. */
    'GET article/deleteArticleCollect': { ask: { userId?: Id; articleId: Id }; answer: null }
    /** `code` 500 when nothing is collected. */
    'GET article/queryArticleCollect': { ask: { userId?: Id; condition: string }; answer: CollectedStory[] | null }
  }
}
