import type { Id } from '../values'

/** An illness, or a part of the body that is cared for. */
export interface Illness {
  id: Id
  name: string
}

export interface SubDepartment extends Illness {
  jibingList?: Illness[] | null
}

/** Departments as hospitals have them, with what each treats. Providers are told with their own part of the tree. */
export interface Department extends Illness {
  sonList?: SubDepartment[] | null
}

/** A provider's part of the tree as it is sent: ids alone, at most five illnesses for each part of a department. */
export interface DepartmentChoice {
  id: Id
  sonList: { id: Id; jibingList: { id: Id }[] }[]
}

declare module 'contract' {
  interface Business {
    'GET zvra/keshi/all': { answer: Department[] }
  }
}
