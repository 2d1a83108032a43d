import type { Id, Listed, PageAsk } from '../values'
import type { VisitPlace } from './places'
import type { DoctorListing } from './providers'

export type HospitalLevel = '三甲' | '三乙' | '二甲' | '二乙' | '一级'
export type HospitalType = '公立医院' | '私立医院'

/** A hospital or clinic: a team that a doctor has created. Its page gets it as JSON in the query `item`. */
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
  /** Kilometres from the place that was asked about. */
  distance?: number | string | null
}

export interface HospitalForm {
  name: string
  address: string
  /** A picture. */
  header: string
  level: HospitalLevel
  hospitalType: HospitalType
  /** At most 500 characters. */
  introduction: string
  /** Six digits, as the others; all are empty when nobody could tell which region the address lies in. */
  provinceId: string
  cityId: string
  areaId: string
  longitude: number | null
  latitude: number | null
  /** Pictures of one to three licences, joined by ",". */
  zizhiImage: string
}

declare module 'contract' {
  interface Business {
    'GET zvra/hospital/page': {
      ask: PageAsk &
        Partial<VisitPlace> & {
          name?: string
          /** Six digits, as `cityId`; empty for the whole country. */
          provinceId?: string | null
          cityId?: string | null
          /** Only those that this user has created. */
          createUserId?: Id
        }
      answer: Listed<HospitalListing>
    }
    'GET zvra/hospital/:id': { answer: HospitalListing }
    'POST zvra/hospital': { ask: HospitalForm; answer: null }
    /** Those that the one who asks has joined. */
    'GET zvra/hospital/getMyTeamList': { ask: PageAsk; answer: Listed<HospitalListing> }
    /** Its doctors. */
    'GET zvra/hospital/getMyTeam/person': {
      ask: PageAsk & {
        hospitalId: Id
        type: 1
        /** 1 all, 2 those in the department of the one who asks. */
        tuanduiOrKeshi: 1 | 2
        /** A department or a part of one. */
        keshiIds?: Id
      }
      answer: Listed<DoctorListing>
    }
  }
}
