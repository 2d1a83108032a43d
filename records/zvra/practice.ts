import type { DoctorListing } from './providers'
import type { HospitalListing } from './hospitals'

/** How patients can engage a provider. */
export interface ServiceManage {
  id: string
  /** What a nurse does at home, in words. */
  serviceType: string
  /** 1: a consultation costs something. */
  isZixunMoney: 0 | 1
  zixunMoney: number
  /** 1: makes home visits. */
  isUpService: 0 | 1
  /** The id of a distance. */
  upServiceScope: string
  upServiceMoney: number
  serviceName: string
  latitude: number
  longitude: number
  /** Six digits of the district. */
  areaId: string
}

export type Team = HospitalListing

/** An invitation into a hospital's team, as the invited doctor reads it. */
export interface TeamInvitation {
  id: string
  inviterHeader: string
  invitationMessage: string
  /** 0 waits for an answer, 1 accepted, 2 ignored, 3 too late. */
  invitationStatus: 0 | 1 | 2 | 3
}

/** Someone whom the user has brought to the platform or asked into a team. */
export interface InvitedPerson {
  id: string
  avatar: string
  name: string
  type: '医生' | '护士' | '普通用户'
  phone: string
  date: string
}

/** A movement of what a provider earns. */
export interface ProviderBill {
  id: string
  name: string
  createDate: string
  num: number
  /** What was left after it. */
  blance: number
}

/** A provider as they see themselves. */
export interface OwnProvider extends DoctorListing {
  /** 1: makes home visits. */
  isUpPatient: 0 | 1
  /** A doctor who has told what they have achieved. */
  isFamous?: boolean
}
