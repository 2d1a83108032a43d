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

/** A category of services, shown on the home tab. */
export interface HomeCategory extends ServiceCategory {
  /** Id of the parent category. 0 if there is none, -1 for the link to all categories. */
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
