import type { Id } from '../values'

/** The book of one family line. Only its owner sees it. */
export interface FamilyBook {
  id: Id
  /** The surname, at most 10 characters. */
  name: string
  /** At most 400 characters, with line breaks. */
  description: string
}

/** Someone in a family book. Spouses are no members of their own. */
export interface FamilyMember {
  id: Id
  /** The book. */
  familyId: Id
  /** At most 20 characters. */
  name: string
  sex: '男' | '女'
  /** 0 for the first ancestor, one more for each generation below. */
  generation: number
  /** 0 for the first ancestor. */
  parentId: Id
  /** The names of all spouses, joined by ",". */
  spouseName?: string | null
  children?: FamilyMember[] | null
}

type FirstAncestor = Pick<FamilyMember, 'familyId' | 'name' | 'sex'> & { generation: 0; parentId: 0 }
type Child = Omit<FamilyMember, 'id' | 'spouseName' | 'children'> & { type: '儿子' | '女儿' }

declare module 'contract' {
  interface FamilyRoots {
    'POST userFamily/listPage': { ask: { page: number; limit: number }; answer: { records: FamilyBook[] } }
    'GET userFamily/queryById': { ask: { id: Id }; answer: FamilyBook | null }
    'POST userFamily/save': { ask: Omit<FamilyBook, 'id'>; answer: { id: Id } }
    'POST userFamily/update': { ask: FamilyBook; answer: null }
    'POST userFamily/delete': { ask: { id: Id }; answer: null }

    /** The first ancestor with everyone below; empty while the book has nobody. */
    'POST userFamilyMember/queryFamilyMemberTree': { ask: { familyId: Id }; answer: FamilyMember[] | null }
    'POST userFamilyMember/save': { ask: FirstAncestor | Child; answer: Pick<FamilyMember, 'id' | 'name' | 'sex'> }
    /** Renames a member, or replaces all its spouses. */
    'POST userFamilyMember/update': { ask: { id: Id } & ({ name: string } | { spouseName: string }); answer: null }
    /** `msg` says why it was refused. */
    'POST userFamilyMember/delete': { ask: { id: Id }; answer: null }
  }
}
