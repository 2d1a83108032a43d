import type { Code, Id } from '../values'

/** What can be ordered to one's door. */
export interface ServiceCategory {
  id: Id
  nickname: string
  /** Address of the picture. */
  icon?: string | null
}

/**
 * Chosen on a page of its own: up to five for a master, one for a company's service. Masters' pages find them under the
 * key `jinengfenlei`; companies' pages and housekeeping masters hear them with the event of the same name.
 */
export type ChosenCategories = ServiceCategory[]

/** The first level of categories, with the second one under it. */
export interface ServiceGroup {
  id: Id
  nickname: string
  subList?: ServiceCategory[] | null
}

/** A category on the home tab. */
export interface HomeCategory extends ServiceCategory {
  /** 0: a group; -1: leads to all of them; else the group of the category. */
  cid: Id
}

declare module 'contract' {
  interface Services {
    /** The first level. `isSpecial`: only what housekeeping (1) or repair companies (2) offer. */
    'GET visitingCategory/searchListYJ': { ask: { isSpecial?: Code<1 | 2> }; answer: ServiceGroup[] | null }
    /** What is under `cid`, an entry of the first level. */
    'GET visitingCategory/searchListEJ': { ask: { cid: Id }; answer: ServiceCategory[] | null }
    /** Second-level ones whose name has this in it. */
    'GET visitingCategory/eJ/nickName': { ask: { nickname: string }; answer: ServiceCategory[] | null }
    'GET visitingCategory/searchAllList': { ask: { isSpecial: Code<0> }; answer: ServiceGroup[] | null }
    'GET home/sort': { answer: HomeCategory[] | null }
  }
}
