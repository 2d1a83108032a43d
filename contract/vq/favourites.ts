import type { Id } from '../values'
import type { MasterRow } from './feeds'

export interface FavouriteMaster extends Omit<MasterRow, 'waiterAge'> {
  /** In years. */
  age?: number | string | null
}

export interface FavouriteService {
  id: Id
  /** Member id of the company's owner. */
  memberId: Id
  /** 1 housekeeping, 2 repair and installation. */
  businessType: 1 | 2
  title: string
  subtitle?: string | null
  tags?: string[] | null
  cover?: string | null
  phone?: string | null
}

declare module 'contract' {
  interface Services {
    'GET waiterCollection/getCollections': { response: FavouriteMaster[] | null }
    'GET waiterCollection/getHouseCollections': { response: FavouriteService[] | null }
  }
}
