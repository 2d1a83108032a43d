import type { Id } from '../values'

/** Id and name of an illness or a department. */
export interface Illness {
  id: Id
  name: string
}

export interface SubDepartment extends Illness {
  jibingList?: Illness[] | null
}

/**
 * A department with its subdepartments and their illnesses. For a provider, only those that the provider has chosen.
 */
export interface Department extends Illness {
  sonList?: SubDepartment[] | null
}

/** A chosen department, with up to five illnesses for each subdepartment. */
export interface DepartmentChoice {
  id: Id
  sonList: { id: Id; jibingList: { id: Id }[] }[]
}

declare module 'contract' {
  interface Business {
    'GET zvra/keshi/all': { response: Department[] }
  }
}
