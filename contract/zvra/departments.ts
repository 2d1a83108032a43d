import type { Id } from '../values'

/** Id and name of an illness or a department. */
export interface Illness {
  id: Id
  name: string
}

export interface SubDepartment extends Illness {
  jibingList?: Illness[] | null
}

/** A medical department, with its subdepartments and the illnesses that they treat. */
export interface Department extends Illness {
  sonList?: SubDepartment[] | null
}

/** A department that a doctor or nurse has chosen, with up to five illnesses for each subdepartment. */
export interface DepartmentChoice {
  id: Id
  sonList: { id: Id; jibingList: { id: Id }[] }[]
}

declare module 'contract' {
  interface Business {
    'GET zvra/keshi/all': { response: Department[] }
  }
}
