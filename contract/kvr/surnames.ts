import type { Id } from '../values'

/** Surname as HTML, such as `<p>张</p>`. Some contain a link. */
export type Surname = string

export interface SurnameFounder {
  id: Id
  name: string
  /** URL of the portrait. */
  tupian: string
}

export interface SurnameEncyclopedia {
  jieshao: string
  xingName: Surname[]
  list: SurnameFounder[]
}

export interface SurnameOrigin {
  xingName: Surname
  xingpinyin?: string | null
  /** Population. */
  renkou?: string | null
  /** Rank by population. */
  paiming?: string | null
  /** Origin of the surname, as HTML. The `href` of a link is the name of the surname's founder. */
  qiyuan?: string | null
  /** Where the surname is common, as HTML. */
  fenbu?: string | null
  /** Famous people, as HTML. */
  mingren?: string | null
  /** The page only has a button for the user's ancestral hall if this is 0 or 2. */
  ctyouwu: number
}

export interface FounderArticle {
  title: string
  coverImage: string
  /** HTML. */
  content: string
}

declare module 'contract' {
  interface Stored {
    /** The surname that the user has chosen. Empty if a search found nothing. */
    xing: Surname
  }
  interface FamilyRoots {
    'POST XZY/getXZY': { response: SurnameEncyclopedia }
    /** Returns the origin of a surname. `id` identifies the user. */
    'POST XZY/userXing': { request: { id: Id; xing: Surname }; response: SurnameOrigin | null }
    /** Returns the id of the ancestral hall that the user `id` created, or an empty value. */
    'POST XZY/gatjiazutang': { request: { id: Id }; response: { chuangjian?: Id | null } | null }
    /** Returns a founder's altar (`jstId`) and its hall (`ctId`). Both ids are the same if there is no hall. */
    'GET GongJiGuan/addzuxian': { request: { name: string }; response: { jstId?: Id | null; ctId?: Id | null } | null }
    /** An article about the founder of a surname. `type` 81 stands for founders. */
    'GET article/selectShizu': { request: { type: Id; id: Id }; response: FounderArticle | null }
  }
}
