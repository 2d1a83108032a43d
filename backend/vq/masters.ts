import type { ServiceCategory } from 'contract/vq/categories'
import type { MasterRow } from 'contract/vq/feeds'
import type { MasterForm } from 'contract/vq/masters'
import { area } from '../shared/request/area'
import { syncPhone } from '../shared/person/phone-numbers'
import { people, userIdIn } from '../shared/request/people'
import { centreOf } from '../shared/place/centres'
import { namesOf } from '../shared/place/regions'
import { containing, convertRecords, table, type Row } from '../shared/store'

const { publicRoute } = area('vq')

export interface Master extends Row {
  personId: string
  name: string
  header: string
  phone: string
  /** Six-digit code of the district. */
  xianCode: string
  latitude: number
  longitude: number
  xueli: MasterForm['xueli']
  experience: string
  wtSidList: ServiceCategory[]
  skillIntro: string
  /** Comma-separated URLs of certificates that everyone can see. */
  skillIntroImgs?: string
  /** 0 repairs, 1 housekeeping. */
  isSpecial: 0 | 1
  /** Whether the master has paid and is approved. Until then, customers can't find them, and they can't take orders. */
  approved: boolean
  sex?: MasterForm['sex']
  identity?: string
  positiveldentity?: string
  negativeldentity?: string
  hasPaid?: boolean
}
export const masters = table<Master>('masters', 'personId', 'xianCode')
masters.onMap()
syncPhone(masters, 'phone')
masters.searchBy(({ name, wtSidList, xianCode }) => ({
  texts: wtSidList.map(({ nickname }) => nickname),
  names: [name, ...Object.values(namesOf(xianCode))],
}))

// Earlier versions didn't know the position of most districts.
convertRecords(() => {
  for (const { id, xianCode } of masters.find({ latitude: 0, longitude: 0 })) masters.change(id, centreOf(xianCode))
})

const ageOf = (birthday = '') => (birthday ? new Date().getFullYear() - Number(birthday.slice(0, 4)) : undefined)

export function masterRow(master: Master) {
  const { province, city, district } = namesOf(master.xianCode)
  return {
    waiterId: master.id,
    waiterMemberId: userIdIn('vq', master.personId),
    waiterName: master.name,
    waiterHeader: master.header,
    waiterPhone: master.phone,
    waiterAge: ageOf(people.get(master.personId)?.birthday),
    waiterExperience: master.experience,
    waiterXueli: master.xueli,
    waiterProvince: province,
    waiterCity: city,
    waiterCounty: district,
    waiterKeyWords: master.wtSidList.map(({ nickname }) => nickname),
  } satisfies MasterRow
}

const MAX_FEATURED = 100

/** The newest masters in the given categories; without any, in all of them. */
publicRoute('POST home/selectWaiter', ({ data }) => {
  const categoryIds = Array.isArray(data.list)
    ? (data.list as (Partial<ServiceCategory> | null)[]).map((category) => String(category?.id))
    : []
  const wtSidList = categoryIds.length ? containing(categoryIds) : undefined
  return masters.find({ approved: true, wtSidList }, { newest: true, limit: MAX_FEATURED }).map(masterRow)
})
