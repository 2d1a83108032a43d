import type { Id } from '../values'

/**
 * A surname as a paragraph of rich text, in which it may stand in a link:
 * `<p><a href="...">张</a></p>` or `<p>张</p>`. It travels whole, also back to the backend.
 */
export type Surname = string

export interface SurnameFounder {
  id: Id
  name: string
  /** Address of the portrait. */
  tupian: string
}

export interface SurnameEncyclopedia {
  jieshao: string
  xingName: Surname[]
  list: SurnameFounder[]
}

/** What is known of one surname. */
export interface SurnameOrigin {
  xingName: Surname
  xingpinyin?: string | null
  /** Population and rank, as text. */
  renkou?: string | null
  paiming?: string | null
  /** Rich text: origin, distribution, famous people. A link's `href` is the name of a founder. */
  qiyuan?: string | null
  fenbu?: string | null
  mingren?: string | null
  /** 0 and 2 offer the way into the user's ancestral hall, or to creating one. */
  ctyouwu: number
}

/** An article about the founder of a surname. */
export interface FounderArticle {
  title: string
  /** Address of the picture. */
  coverImage: string
  /** Rich text. */
  content: string
}

declare module 'contract' {
  /** Stored key that hands the chosen surname to the page of its origin. It stays until the next choice. */
  interface Stored {
    /** Empty when a search found none. */
    xing: Surname
  }
  interface FamilyRoots {
    'POST XZY/getXZY': { answer: SurnameEncyclopedia }
    /** `id` is the user's. */
    'POST XZY/userXing': { ask: { id: Id; xing: Surname }; answer: SurnameOrigin | null }
    /** The ancestral hall that the user created; empty when there is none. `id` is the user's. */
    'POST XZY/gatjiazutang': { ask: { id: Id }; answer: { chuangjian?: Id | null } | null }
    /** The altar of a founder, by name: its id and that of its ancestral hall. */
    'GET GongJiGuan/addzuxian': { ask: { name: string }; answer: { jstId?: Id | null; ctId?: Id | null } | null }
    /** `type` 81 are the founders. */
    'GET article/selectShizu': { ask: { type: Id; id: Id }; answer: FounderArticle | null }
  }
}
