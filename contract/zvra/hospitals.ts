import type { Id, Listed, PageAsk } from '../values'
import type { VisitPlace } from './places'
import type { DoctorListing } from './providers'

export type HospitalLevel = '三甲' | '三乙' | '二甲' | '二乙' | '一级'
export type HospitalType = '公立医院' | '私立医院'

export interface HospitalListing {
  id: Id
  name: string
  header?: string | null
  level: HospitalLevel
  hospitalType: HospitalType
  address: string
  introduction?: string | null
  latitude?: number | string | null
  longitude?: number | string | null
  /** Distance in km from the place in the request. "约3.2" if a position is only known roughly. */
  distance?: number | string | null
}

export interface HospitalForm {
  name: string
  address: string
  /** URL of a picture of the hospital. */
  header: string
  level: HospitalLevel
  hospitalType: HospitalType
  /** Up to 500 characters. */
  introduction: string
  /** Six-digit codes of province, city and district. */
  provinceId: string
  cityId: string
  areaId: string
  longitude: number | null
  latitude: number | null
  /** One to three comma-separated URLs of licences. */
  zizhiImage: string
}

declare module 'contract' {
  interface Business {
    'GET zvra/hospital/page': {
      request: PageAsk &
        Partial<VisitPlace> & {
          name?: string
          /** Six-digit codes of province and city. Empty for the whole country. */
          provinceId?: string | null
          cityId?: string | null
          /** Returns only hospitals created by this user. */
          createUserId?: Id
        }
      response: Listed<HospitalListing>
    }
    'GET zvra/hospital/:id': { response: HospitalListing }
    'POST zvra/hospital': { request: HospitalForm; response: null }
    /** Hospitals that the caller has joined but not created. */
    'GET zvra/hospital/getMyTeamList': { request: PageAsk; response: Listed<HospitalListing> }
    'GET zvra/hospital/getMyTeam/person': {
      request: PageAsk & {
        hospitalId: Id
        type: 1
        /** 1 returns all members, 2 only those who share a subdepartment with the caller. */
        tuanduiOrKeshi: 1 | 2
        /** Id of a department or subdepartment. */
        keshiIds?: Id
      }
      response: Listed<DoctorListing>
    }
  }
}
