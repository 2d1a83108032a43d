import type { Id } from '../values'

/**
 * HTML paragraph with the surname, sometimes as a link: `<p><a href="...">张</a></p>` or `<p>张</p>`. It is sent back to
 * the backend unchanged.
 */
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
  /** Origin, as HTML. The `href` of a link is the name of a founder. */
  qiyuan?: string | null
  /** Distribution, as HTML. */
  fenbu?: string | null
  /** Famous people, as HTML. */
  mingren?: string | null
  /** 0 and 2 show a button that opens the user's ancestral hall or creates one. */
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
    /** `id` identifies the user. */
    'POST XZY/userXing': { request: { id: Id; xing: Surname }; response: SurnameOrigin | null }
    /** Returns the id of the ancestral hall that the user `id` created, or an empty value. */
    'POST XZY/gatjiazutang': { request: { id: Id }; response: { chuangjian?: Id | null } | null }
    /** Finds a founder's altar (`jstId`) by name. `ctId` identifies its hall, or also the altar if it has none. */
    'GET GongJiGuan/addzuxian': { request: { name: string }; response: { jstId?: Id | null; ctId?: Id | null } | null }
    /** `type` 81 stands for founders. */
    'GET article/selectShizu': { request: { type: Id; id: Id }; response: FounderArticle | null }
  }
}
