import type { Education, PoliticalStatus, ProviderType } from 'contract/zvra/providers'
import { people, writerOf } from '../shared/request/people'
import { table, type Row } from '../shared/store'
import { namesIn, treeOf } from './departments'

/** A doctor, a nurse or a folk doctor. Someone may be several of them, with a record for each. */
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
  /** Folk doctors have none. */
  position: string
  /** Only nurses tell it. */
  workYears: string
  specialty: string
  personalInfo: string
  /** Pictures, joined by ",". */
  personalImage: string
  /** Nobody but the provider sees it. */
  licenseImage: string
  /** The served region: its names, and the six digits of its district. */
  serviceArea: string
  areaId: string
  /** Ids of departments, their parts and illnesses (see `withDepartments`). */
  departments: string[]
  /** Has shown what they have achieved, and with which papers. */
  isFamous?: boolean
  successCase1?: string
  successCase2?: string
  successCase3?: string
  personalStrength?: string
  awardCertImage?: string
  /** 1: takes patients from everywhere. */
  acceptOnlineConsult?: 0 | 1

  /** Cents; 0 is free. Patients find doctors once it is set. */
  consultFee?: number
  /** Cents for a home visit; without it there are none. */
  visitFee?: number
  /** So many kilometres a provider comes at most. */
  visitDistance?: number
  /** What a nurse does at home: the id in the dictionary. */
  serviceType?: string
  /** Where they start from. */
  placeName?: string
  /** Six digits of the district in which it lies. */
  placeCode?: string
  latitude?: number
  longitude?: number

  /** Patients so far. */
  receptionCount: number
  /** Percent of good ratings, once there are some. */
  goodCount?: number
}
/** Searches also know departments and illnesses by their ids, which is quicker than to look into each record. */
export const departmentWord = (id: unknown) => `keshi${id}`
export const providers = table<Provider>('providers', 'personId', 'type', 'areaId', 'isFamous', 'receptionCount')
providers.onMap()
providers.searchBy(({ name, specialty, workAddress, position, departments }) => [
  name,
  specialty,
  workAddress,
  position,
  ...namesIn(treeOf(departments)),
  ...departments.map(departmentWord),
])

/** What a person is in this role, with their face and their part of the departments; nothing when they aren't that. */
export function providerOf(personId: string, type: ProviderType) {
  const provider = people.get(personId) && providers.first({ personId, type })
  return provider && withFace(provider)
}
export const withFace = (provider: Provider) => ({
  ...provider,
  header: writerOf(provider.personId).header,
  zvraKeshiDTO: treeOf(provider.departments),
})
