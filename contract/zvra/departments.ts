import type { Id } from '../values'

/** Id and name of an illness or a department. */
export interface Illness {
  id: Id
  name: string
}

export interface SubDepartment extends Illness {
  jibingList?: Illness[] | null
}

/** A department and the illnesses that it treats. Providers only have the departments that they have chosen. */
export interface Department extends Illness {
  sonList?: SubDepartment[] | null
}

/** Departments chosen by a provider, with up to five illnesses for each subdepartment. */
export interface DepartmentChoice {
  id: Id
  sonList: { id: Id; jibingList: { id: Id }[] }[]
}

declare module 'contract' {
  interface Business {
    'GET zvra/keshi/all': { response: Department[] }
  }
}
