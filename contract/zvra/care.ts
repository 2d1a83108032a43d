import type { Code, Id, Listed, Maybe, PageAsk, Yuan } from '../values'
import type { Department } from './departments'
import type { ProviderType } from './providers'

/**
 * Types of paid services: 6 diagnosis at home by a doctor, 7 consultation with a doctor, 8 consultation with a folk
 * doctor, 9 injection or infusion at home by a nurse, 10 care training at home by a nurse.
 */
export type CareKind = 6 | 7 | 8 | 9 | 10

/**
 * Status of a consultation or home visit: 0 not answered yet, 1 in progress, 2 completed, 3 cancelled or 4 refused by
 * the doctor or nurse, 5 expired, 6 accepted and waiting for payment.
 */
export type ServiceStatus = 0 | 1 | 2 | 3 | 4 | 5 | 6

export interface CareVideo {
  /** URL of a still picture from the video, or empty. */
  cover: string
  video: string
}

/** Description of the case, written by the patient before a consultation. */
export interface CareCase {
  /** Symptoms and how long they have lasted, up to 100 characters. */
  description1: string
  /** Previous doctors and medication, up to 200 characters. */
  description2: string
  /** Question for the doctor, up to 500 characters. */
  description3: string
  /** Comma-separated URLs of pictures, or empty. */
  image: string
}

export interface ConsultationForm extends CareCase {
  isUpOrder: 0
  type: 1 | 3
  orderType: 7 | 8
  videoHeader: CareVideo[]
  /** Price of the consultation, 0 if free. */
  orderMoney: Yuan
  serverUserId: Id
  /** Only sent for free consultations. */
  payStatus?: 1
}

interface Visit {
  /** Name of the contact person. */
  username: string
  mobile: string
  address: string
  latitude: number | string
  longitude: number | string
  remark: string
}

export interface HomeVisitForm extends Visit {
  isUpOrder: 1
  type: Code<1 | 2>
  orderType: Code<6 | 9 | 10>
  /** URL of a picture that the patient has added, or empty. */
  image: string
  /** Price of the home visit. */
  orderMoney: Yuan
  serverUserId: Id
}

/** A consultation or home visit. */
export interface CareRecord extends Maybe<CareCase>, Maybe<Visit> {
  id: Id
  /** 1 for home visits. */
  isUpOrder: Code<0 | 1>
  type: Code<ProviderType>
  orderType: Code<CareKind>
  serverUserId: Id
  orderMoney: Yuan
  videoHeader?: CareVideo[] | null
  serviceStatus: Code<ServiceStatus>
  /** 1 once the visit has taken place. */
  visitStatus?: Code<0 | 1> | null
  doctorName: string
  doctorHeader?: string | null
  /** URL of the patient's profile picture. */
  header?: string | null
  /** Departments of the doctor or nurse. */
  zvraKeshiDTO?: Department[] | null
  /** Formatted for display. */
  createTime: string
  /** Amount and destination of a refund, formatted for display. Empty if there is none. */
  refund?: string | null
  /** Until when a home visit has to take place, formatted for display. Empty after the payment. */
  deadline?: string | null
}

declare module 'contract' {
  interface Business {
    'POST zvra/upservice/record': { request: ConsultationForm | HomeVisitForm; response: { id: Id } }
    /** Starts a free consultation. */
    'POST zvra/upservice/record/createFreeSession': { request: { id: Id }; response: null }
    'GET zvra/upservice/record': { request: { id: Id }; response: CareRecord }
    /** `isDoctor`: 0 for services that the caller has requested, 1 for home visits that the caller makes. */
    'GET zvra/upservice/record/page': {
      request: PageAsk & { search?: string } & (
          | { isDoctor: 0; isUpOrder: 0 | 1; serviceStatus: '1,2' | '0,1,2,3,4,5,6' }
          /** `visitStatus`: 0 not completed, 1 completed, 3 all. */
          | { isDoctor: 1; type: Code<1 | 2>; visitStatus: 0 | 1 | 3 }
        )
      response: Listed<CareRecord>
    }
    /** Lets the doctor or nurse accept (6), refuse (4) or cancel (3) a home visit. */
    'PUT zvra/upservice/record': { request: { id: Id | number; serviceStatus: 3 | 4 | 6 }; response: null }
    /** Lets the patient complete a consultation, or the doctor or nurse a home visit (`visitStatus` 1). */
    'PUT zvra/upservice/record/serviceStatus': {
      request: { id: Id; serviceStatus: 2; visitStatus?: 1 }
      response: null
    }
    /** Whether the caller has a consultation in progress with a doctor (`type` 1) or folk doctor (3). */
    'GET zvra/upservice/record/onlineInService': {
      request: { serverUserId: Id; type: 1 | 3 }
      response: boolean | number | null
    }
  }
}
