import type { Code, Id } from '../values'

/** A kind of home service, such as "空调维修". */
export interface ServiceCategory {
  id: Id
  nickname: string
  icon?: string | null
}

export type ChosenCategories = ServiceCategory[]

export interface ServiceGroup {
  id: Id
  nickname: string
  subList?: ServiceCategory[] | null
}

/** A category on the home tab. */
export interface HomeCategory extends ServiceCategory {
  /** 0: top-level category. -1: link to all categories. Otherwise the id of the top-level category. */
  cid: Id
}

declare module 'contract' {
  interface Services {
    /** Top-level categories. With `isSpecial`, only those for housekeeping (1) or repairs (2). */
    'GET visitingCategory/searchListYJ': { request: { isSpecial?: Code<1 | 2> }; response: ServiceGroup[] | null }
    /** Subcategories of the top-level category `cid`. */
    'GET visitingCategory/searchListEJ': { request: { cid: Id }; response: ServiceCategory[] | null }
    /** Subcategories whose name contains `nickname`. */
    'GET visitingCategory/eJ/nickName': { request: { nickname: string }; response: ServiceCategory[] | null }
    'GET visitingCategory/searchAllList': { request: { isSpecial: Code<0> }; response: ServiceGroup[] | null }
    'GET home/sort': { response: HomeCategory[] | null }
  }
}
