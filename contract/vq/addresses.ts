import type { Id } from '../values'

/** Where a member has things done. The event `smaddress` hands the chosen one to the order form. */
export interface AddressEntry {
  id: Id
  /** Of the place. */
  title: string
  /** What the map calls the place, as long as its address has another title. */
  placeName?: string | null
  /** Whom to ask for. */
  name: string
  sex: string
  phone: string
  /** In detail. */
  address: string
  /** The region in words. */
  addressInfo: string
  /** Province, city and district, each with its code of 6 digits. */
  sheng: string
  shengc: string
  shi: string
  shic: string
  xian: string
  xianc: string
  longitude: number | string
  latitude: number | string
}

declare module 'contract' {
  interface Services {
    'GET address/get': { answer: AddressEntry[] | null }
    /** With an `id` the address is changed. */
    'POST address/save': { ask: Omit<AddressEntry, 'id'> & { id?: Id }; answer: null }
    'POST address/del': { ask: { id: Id }; answer: null }
  }
}
