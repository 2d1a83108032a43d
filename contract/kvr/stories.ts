import type { Id } from '../values'

export interface FolkStory {
  id: Id
  /** Id of the story, if `id` identifies an entry in a list of favourites. */
  articleId?: Id
  /** Id of the category. */
  type: Id
  title: string
  /** Summary. */
  abs?: string | null
  /** HTML. */
  content: string
  /** URL of the cover for the home tab and the story's own page. */
  coverImage: string
  /** URL of a wide cover for lists. */
  coverImage2?: string | null
  /** URL of a square cover for lists, used instead of the wide one. */
  coverImage3?: string | null
  /** 1 if the caller has favourited it. */
  flag?: number | '' | null
  /** Number of users who have favourited the story. */
  num: number
  /** Id of the story's entry in the caller's favourites. Set by the app. */
  quxiaoid?: Id
}

/** A category of stories. The one with `level` 1 contains all stories. */
export interface FolkStoryKind {
  id: Id
  name: string
  level: number
}

export interface CollectedStory {
  /** Id of the entry in the caller's favourites, not of the story. */
  id: Id
  articleId: Id
  type: Id
  title: string
  coverImage: string
  /** Date when the story was favourited, formatted for display. */
  createTimeDate: string
}

interface StoryPage {
  records: FolkStory[]
  total: number
}
/** `p_no` is the page number, from 1. `userId` is empty for guests. */
interface StoryQuery {
  userId?: Id
  condition: string
  p_no: number
  p_size: number
}

declare module 'contract' {
  interface FamilyRoots {
    /** Stories that match the search text `condition`, or all if it is empty. Returns `code` 500 if there are none. */
    'GET article/queryNews': { request: StoryQuery & { type?: Id }; response: StoryPage | null }
    /** Stories in a category. Returns `code` 500 if there are none. */
    'GET article/queryNewsD': { request: StoryQuery & { type: Id }; response: StoryPage | null }
    /** Stories of all categories, and the categories. */
    'GET article/queryNewsG': { request: StoryQuery; response: { articleTypes: FolkStoryKind[]; articles: StoryPage } }
    'GET article/queryNewsDetails': { request: { userId?: Id; type: Id; id: Id }; response: FolkStory | null }

    /** Adds a story to the caller's favourites. Returns the id of the entry. */
    'GET article/saveArticleCollect': { request: { userId?: Id; articleId: Id }; response: { id: Id } | null }
    /** Removes a story from the caller's favourites. `articleId` is the id of the story, not of the entry. */
    'GET article/deleteArticleCollect': { request: { userId?: Id; articleId: Id }; response: null }
    /** The caller's favourite stories. `code` is 500 if there are none. */
    'GET article/queryArticleCollect': {
      request: { userId?: Id; condition: string }
      response: CollectedStory[] | null
    }
  }
}
