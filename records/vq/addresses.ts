/** Where a member has things done, as the address book hands it on. */
export interface AddressEntry {
  id: string
  /** Of the place. */
  title: string
  /** What the map calls it. */
  placeName?: string
  name: string
  sex: string
  phone: string
  address: string
  /** The door and the like. */
  addressInfo: string
  sheng: string
  shengc: string
  shi: string
  shic: string
  xian: string
  xianc: string
  longitude: number
  latitude: number
}
