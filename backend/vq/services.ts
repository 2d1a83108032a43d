/*
 * Keeps the services of housekeeping companies in one table and tells the search which texts to
 * look at: the title, set apart from the category name, introduction and keywords, with `cid`
 * leading to the company.
 */
import { table, type Row } from '../shared/store'
import { companies } from './companies'

export const OFFERED = 0
export const CLOSED = 1
export const ON_TOP = 2

export interface HouseService extends Row {
  personId: string
  /** Id of the company. */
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
  state: typeof OFFERED | typeof CLOSED | typeof ON_TOP
}
export const houseServices = table<HouseService>('house_services', 'personId', 'cid', 'serviceCode')
houseServices.searchBy(
  ({ title, vcName, serviceIntro, keyWords }) => ({ title, texts: [vcName, serviceIntro, ...keyWords] }),
  {
    cid: companies,
  },
)
