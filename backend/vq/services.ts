import { table, type Row } from '../shared/store'

/** What a housekeeping or repair company offers. */
export interface HouseService extends Row {
  personId: string
  /** The company. */
  cid: string
  title: string
  /** In yuan; -1 is negotiable. */
  salaryLow: number
  salaryUp: number
  keyWords: string[]
  serviceImgs: string[]
  vcId: string
  vcName: string
  serviceDate: string
  serviceTime: string
  serviceCity: string
  serviceCode: string
  serviceIntro: string
  /** 0 offered, 1 closed, 2 on top. */
  state: 0 | 1 | 2
}
export const houseServices = table<HouseService>('house_services', 'personId', 'cid')
