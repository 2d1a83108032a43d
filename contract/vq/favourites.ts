import type { Id } from '../values'
import type { MasterRow } from './feeds'

/** A master among someone's favourites. */
export interface FavouriteMaster extends Omit<MasterRow, 'waiterAge'> {
  /** In years. */
  age?: number | string | null
}

/** A company's service among someone's favourites. */
export interface FavouriteService {
  id: Id
  /** The company as a member: whom to write to. */
  memberId: Id
  /** 1 keeps house, 2 repairs and installs. */
  businessType: 1 | 2
  title: string
  subtitle?: string | null
  tags?: string[] | null
  cover?: string | null
  phone?: string | null
}

declare module 'contract' {
  interface Services {
    'GET waiterCollection/getCollections': { answer: FavouriteMaster[] | null }
    'GET waiterCollection/getHouseCollections': { answer: FavouriteService[] | null }
  }
}
