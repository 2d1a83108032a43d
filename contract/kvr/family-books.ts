import type { Id } from '../values'

/** A family tree with its description. */
export interface FamilyBook {
  id: Id
  /** Surname, up to 10 characters. */
  name: string
  /** Up to 400 characters. May contain line breaks. */
  description: string
}

/** A person in a family tree. */
export interface FamilyMember {
  id: Id
  /** Id of the `FamilyBook`. */
  familyId: Id
  /** Up to 20 characters. */
  name: string
  sex: '男' | '女'
  /** 0 for the first ancestor, 1 for their children and so on. */
  generation: number
  /** 0 for the first ancestor. */
  parentId: Id
  /** Comma-separated names of all spouses. */
  spouseName?: string | null
  children?: FamilyMember[] | null
}

type FirstAncestor = Pick<FamilyMember, 'familyId' | 'name' | 'sex'> & { generation: 0; parentId: 0 }
type Child = Omit<FamilyMember, 'id' | 'spouseName' | 'children'> & { type: '儿子' | '女儿' }

declare module 'contract' {
  interface FamilyRoots {
    'POST userFamily/listPage': { request: { page: number; limit: number }; response: { records: FamilyBook[] } }
    'GET userFamily/queryById': { request: { id: Id }; response: FamilyBook | null }
    'POST userFamily/save': { request: Omit<FamilyBook, 'id'>; response: { id: Id } }
    'POST userFamily/update': { request: FamilyBook; response: null }
    'POST userFamily/delete': { request: { id: Id }; response: null }

    /** Returns the first ancestor with all descendants, or an empty list. */
    'POST userFamilyMember/queryFamilyMemberTree': { request: { familyId: Id }; response: FamilyMember[] | null }
    'POST userFamilyMember/save': {
      request: FirstAncestor | Child
      response: Pick<FamilyMember, 'id' | 'name' | 'sex'>
    }
    /** Changes a person's name, or the names of their spouses. */
    'POST userFamilyMember/update': {
      request: { id: Id } & ({ name: string } | { spouseName: string })
      response: null
    }
    /** Deletes a person without children, or the first ancestor with the whole tree. */
    'POST userFamilyMember/delete': { request: { id: Id }; response: null }
  }
}
