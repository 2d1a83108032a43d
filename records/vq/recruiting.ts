import type { PositionRow } from './positions'

/** A position as its enterprise sees it. */
export interface OwnPosition extends PositionRow {
  /** 1 not yet open, 2 recruiting, 3 closed, 4 refused. */
  status: 1 | 2 | 3 | 4
  /** 1 in the whole country, 2 in one city. */
  settlementType: 1 | 2
  /** The city where it is shown; empty for the whole country. */
  address: string
  companyPcity: string
  workAddressName: string
  /** 1 stands above the others, 2 will do so. */
  isTop: 0 | 1 | 2
  /** How long it stands there, or null. */
  remainingTime: string | null
}

/** What an enterprise looks for, by the names of its positions. */
export interface PositionCategory {
  id: string
  name: string
}

/** Someone who looks for such work. */
export interface Talent {
  vitaeId: string
  memberId: string
  header: string
  name: string
  /** "29岁 · 6年经验 · 本科 · 在职-考虑机会" */
  info: string
  myInfo: string
}

/** The enterprise as its own centre shows it. */
export interface OwnCompany {
  id: string
  logo: string
  fullName: string
  legalPerson: string
  contactsPhone: string
  address: string
}
