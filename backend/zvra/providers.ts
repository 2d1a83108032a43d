import type { Education, PoliticalStatus, ProviderType } from 'contract/zvra/providers'
import { authorOf, people } from '../shared/request/people'
import { table, type Row } from '../shared/store'
import { namesIn, treeOf } from './departments'

/** A doctor, nurse or folk doctor. A user can have several of these roles. */
export interface Provider extends Row {
  personId: string
  type: ProviderType
  name: string
  age: string
  sex: '男' | '女' | ''
  politicalStatus?: PoliticalStatus
  education: Education
  graduateSchool: string
  workAddress: string
  /** Job title; folk doctors have none. */
  position: string
  /** Only for nurses. */
  workYears: string
  specialty: string
  personalInfo: string
  /** URL of a picture, or empty. */
  personalImage: string
  licenseImage: string
  /** Region in which the provider works, as text and as the six-digit code of the district. */
  serviceArea: string
  areaId: string
  /** Ids of departments, subdepartments and illnesses that the provider treats. */
  departments: string[]
  /** Whether the doctor is listed as famous. */
  isFamous?: boolean
  successCase1?: string
  successCase2?: string
  successCase3?: string
  personalStrength?: string
  awardCertImage?: string
  /** 1 if the doctor offers online consultations nationwide. */
  acceptOnlineConsult?: 0 | 1

  /** In cents; 0 is free. Without it, the provider offers no consultations. */
  consultFee?: number
  /** In cents. Without it, the provider offers no home visits. */
  visitFee?: number
  /** Maximum distance for home visits, in km. */
  visitDistance?: number
  /** Dictionary id of a nurse's service at home. */
  serviceType?: string
  /** The place from which the provider travels to home visits. */
  placeName?: string
  /** Six-digit code of the district in which `placeName` is. */
  placeCode?: string
  latitude?: number
  longitude?: number

  receptionCount: number
  /** Percentage of good ratings, if there are any. */
  goodCount?: number
}
/** Returns the search term for the id of a department or an illness. */
export const departmentWord = (id: unknown) => `keshi${id}`
export const providers = table<Provider>('providers', 'personId', 'type', 'areaId', 'isFamous', 'receptionCount')
providers.onMap()
providers.searchBy(({ name, specialty, workAddress, position, departments }) => ({
  texts: [specialty, ...namesIn(treeOf(departments))],
  names: [name, workAddress, position, ...departments.map(departmentWord)],
}))

/** Returns a user's record as a doctor, nurse or folk doctor, if there is one. */
export function providerOf(personId: string, type: ProviderType) {
  const provider = people.get(personId) && providers.first({ personId, type })
  return provider && withProfile(provider)
}
export const withProfile = (provider: Provider) => ({
  ...provider,
  header: authorOf(provider.personId).header,
  zvraKeshiDTO: treeOf(provider.departments),
})
