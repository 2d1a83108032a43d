import type { ListedCompany } from 'contract/vq/companies'
import type { CompanyDetail, CompanyVideo } from 'contract/vq/enterprises'
import { area, Refusal } from '../shared/request/area'
import { syncPhone } from '../shared/person/phone-numbers'
import { namesOf } from '../shared/place/regions'
import { between, convertRecords, table, type Row } from '../shared/store'
import { DAY } from '../shared/time/paid-periods'

const { publicRoute } = area('vq')

export const ENTERPRISE = 0
export const HOUSEKEEPING = 1
export const REPAIR = 2
export type BusinessType = typeof ENTERPRISE | typeof HOUSEKEEPING | typeof REPAIR

/** A user has at most one company of each type. */
export interface Company extends Row {
  personId: string
  businessType: BusinessType
  logo: string
  fullName: string
  /** All names that the company has had, normalised, as job seekers may have blocked one of them. */
  names?: string[]
  memberName: string
  contactsPhone: string
  legalPerson: string
  address: string
  addressName: string
  latitude: number
  longitude: number
  /** Six-digit code of the district. */
  citycode: string
  staffSize: string
  companyIntro: string
  /** Comma-separated URLs. */
  companyImgs: string
  companyVideos?: CompanyVideo[]
  /** 0: waiting for approval, 2: approved. */
  verifyStatus: 0 | 2
  /** When the paid listing of a housekeeping or repair company ends; 0 before the first payment. */
  listedUntil: number
  wxCode?: string
  shenFenZheng?: string
  idcardFrount?: string
  idcardVerso?: string
  businessLicense?: string
}
export const companies = table<Company>('companies', 'personId', 'businessType', 'citycode', 'listedUntil')
companies.onMap()
syncPhone(companies, 'contactsPhone')
companies.searchBy(({ fullName, citycode }) => ({ names: [fullName, ...Object.values(namesOf(citycode))] }))

/** Returns the name with half-width brackets and letters, as recruiters type either. */
export const normalisedName = (name: string) => name.normalize('NFKC')
/** Adds a name to those that the company has had. */
export const withName = (names: string[] = [], name: string) => [...new Set([...names, normalisedName(name)])]

// Earlier versions have stored no names, or the former ones separately.
convertRecords(() => {
  for (const { id, fullName, names, ...old } of companies.find()) {
    const { formerNames = [] } = old as { formerNames?: string[] }
    const changes = { names: [...formerNames, fullName].reduce(withName, []), formerNames: undefined }
    if (!names) companies.change(id, changes)
  }
})

export const isRecruiter = (personId: string) => Boolean(companies.first({ personId, businessType: ENTERPRISE }))

export const APPROVED = 2
export const unlisted = () => companies.matching({ listedUntil: between(1, Date.now()) })

/** Values of `verifyStatus` that the company's owner gets. */
const [IN_REVIEW, UNPAID, ACTIVE] = [0, 1, 2] as const
function stageOf({ verifyStatus, businessType, listedUntil }: Company) {
  if (verifyStatus !== APPROVED) return IN_REVIEW
  return businessType === ENTERPRISE || listedUntil ? ACTIVE : UNPAID
}

export function companyForOwner(company: Company) {
  const { listedUntil, personId: _owner, names: _names, ...fields } = company
  const { citycode, shenFenZheng = '', businessLicense = '', ...more } = fields
  const { province, city: pcity, district: city } = namesOf(citycode)
  return {
    ...more,
    shenFenZheng,
    businessLicense,
    province,
    pcity,
    city,
    provincecode: citycode.slice(0, 2) + '0000',
    pcitycode: citycode.slice(0, 4) + '00',
    citycode,
    verifyStatus: stageOf(company),
    remainingDays: Math.max(0, Math.ceil((listedUntil - Date.now()) / DAY)),
  } satisfies ListedCompany
}

publicRoute('POST Company/companyxiangqing', ({ me, data }): CompanyDetail => {
  const company = companies.get(String(data.companyId))
  if (!company || (company.verifyStatus !== APPROVED && company.personId !== me?.id))
    throw new Refusal('没有找到这家公司')
  const { fullName, staffSize, logo, companyVideos = [], companyImgs, companyIntro } = company
  const { address, latitude, longitude } = company
  return { fullName, staffSize, logo, companyVideos, companyImgs, companyIntro, address, latitude, longitude }
})
