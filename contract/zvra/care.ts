import type { Code, Id, Listed, Maybe, PageAsk, Yuan } from '../values'
import type { Department } from './departments'
import type { ProviderType } from './providers'

/**
 * What patients pay for: 6 a doctor's diagnosis at home, 7 a consultation with a doctor, 8 one with a folk doctor, 9 a
 * nurse's injection or infusion at home, 10 a nurse's care training at home.
 */
export type CareKind = 6 | 7 | 8 | 9 | 10

/**
 * 0 waits for the provider, 1 paid or free and in service, 2 completed, 3 cancelled by the provider, 4 refused by the
 * provider, 5 timed out, 6 accepted and waits for the payment. Pages never send 0, 1 or 5.
 */
export type ServiceStatus = 0 | 1 | 2 | 3 | 4 | 5 | 6

export interface CareVideo {
  /** A picture as data URL: the video at its first second. */
  cover: string
  video: string
}

/** What the patient tells the doctor before a consultation. */
export interface CareCase {
  /** Symptoms and since when; at most 100 characters. */
  description1: string
  /** Doctors seen and medicines taken; at most 200 characters. */
  description2: string
  /** The question; at most 500 characters. */
  description3: string
  /** Addresses of pictures, joined by ","; empty when there are none. */
  image: string
}

export interface ConsultationForm extends CareCase {
  isUpOrder: 0
  type: 1 | 3
  orderType: 7 | 8
  videoHeader: CareVideo[]
  /** What the provider takes for a consultation; 0 is free. */
  orderMoney: Yuan
  serverUserId: Id
  /** Only sent when it is free. */
  payStatus?: 1
}

/** Where a home visit goes, and why. */
interface Visit {
  /** Whom to ask for. */
  username: string
  mobile: string
  address: string
  latitude: number | string
  longitude: number | string
  /** What the patient suffers from. */
  remark: string
}

export interface HomeVisitForm extends Visit {
  isUpOrder: 1
  type: Code<1 | 2>
  orderType: Code<6 | 9 | 10>
  /** One picture at most. */
  image: string
  /** What the provider takes for a visit. */
  orderMoney: Yuan
  serverUserId: Id
}

/** A consultation or a home visit, as patient and provider read it. */
export interface CareRecord extends Maybe<CareCase>, Maybe<Visit> {
  /** The QR code that a provider scans at the door holds it as text. */
  id: Id
  /** 1 a home visit. */
  isUpOrder: Code<0 | 1>
  type: Code<ProviderType>
  orderType: Code<CareKind>
  serverUserId: Id
  orderMoney: Yuan
  videoHeader?: CareVideo[] | null
  serviceStatus: Code<ServiceStatus>
  /** 1 the visit was made. */
  visitStatus?: Code<0 | 1> | null
  doctorName: string
  doctorHeader?: string | null
  /** The patient's face. */
  header?: string | null
  /** The provider's departments. */
  zvraKeshiDTO?: Department[] | null
  /** Shown as it comes. */
  createTime: string
  /** Where the money went that was given back. */
  refund?: string | null
}

declare module 'contract' {
  interface Business {
    'POST zvra/upservice/record': { ask: ConsultationForm | HomeVisitForm; answer: { id: Id } }
    /** Opens the chat of a consultation that costs nothing. */
    'POST zvra/upservice/record/createFreeSession': { ask: { id: Id }; answer: null }
    'GET zvra/upservice/record': { ask: { id: Id }; answer: CareRecord }
    /** `isDoctor`: 0 what the one who asks has as a patient, 1 as a provider. */
    'GET zvra/upservice/record/page': {
      ask: PageAsk & { search?: string } & (
          | { isDoctor: 0; isUpOrder: 0 | 1; serviceStatus: '1,2' | '0,1,2,3,4,5,6' }
          /** `visitStatus` 3: all of them. */
          | { isDoctor: 1; type: Code<1 | 2>; visitStatus: 0 | 1 | 3 }
        )
      answer: Listed<CareRecord>
    }
    /** The provider accepts (6), refuses (4) or cancels (3) a home visit. */
    'PUT zvra/upservice/record': { ask: { id: Id; serviceStatus: 3 | 4 | 6 }; answer: null }
    /** The patient ends a consultation; with `visitStatus` the provider has made the visit. */
    'PUT zvra/upservice/record/serviceStatus': {
      ask: { id: Id; serviceStatus: 2; visitStatus?: 1 }
      answer: null
    }
    /** Whether a consultation with this doctor (1) or folk doctor (3) is in service. */
    'GET zvra/upservice/record/onlineInService': {
      ask: { serverUserId: Id; type: 1 | 3 }
      answer: boolean | number | null
    }
  }
}
