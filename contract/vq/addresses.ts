import type { Id } from '../values'

/** An address that the user has saved for orders. */
export interface AddressEntry {
  id: Id
  /** Name for the address, such as "公司". */
  title: string
  /** Name of the place on the map. */
  placeName?: string | null
  /** Contact person. */
  name: string
  sex: string
  phone: string
  /** Address from the map, without the door number. */
  address: string
  /** Door number or similar. */
  addressInfo: string
  /** Province, city and district, each followed by its six-digit code. */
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
    'GET address/get': { response: AddressEntry[] | null }
    /** Creates an address, or changes it if `id` is set. */
    'POST address/save': { request: Omit<AddressEntry, 'id'> & { id?: Id }; response: null }
    'POST address/del': { request: { id: Id }; response: null }
  }
}
