import type { Code, Id } from '../values'
import type { ServiceCategory } from './categories'
import type { Company } from './enterprises'

/** Form for a service of a housekeeping or repair company. */
export interface ServiceForm {
  /** Id of the company. */
  cid: Id
  title: string
  /** In yuan. If `salaryLow` is -1, the price is negotiable. */
  salaryLow: number | string
  salaryUp?: number | string | null
  /** Up to 5 keywords. */
  keyWords: string[]
  /** 1 to 6 URLs of pictures. */
  serviceImgs: string[]
  /** Category of the service, as a list with one entry. */
  wtSidList: ServiceCategory[]
  /** Id of the service's category. */
  vcId: Id
  /** Name of the service's category. */
  vcName: string
  /** Days on which the service is available, such as "周一至周五". */
  serviceDate: string
  /** Such as "08:00-18:00". */
  serviceTime: string
  serviceCity: string
  /** Six-digit code of the city. */
  serviceCode: string
  /** HTML. */
  serviceIntro: string
  /** Where the service is shown: 1 everywhere, 2 only in its city. */
  settlementType: 1 | 2
  /** Services don't use `momey`, `type` and `postId`. */
  momey: string
  type: string
  postId: number
}

/** A service, as its company sees it. */
export interface OwnService extends Omit<ServiceForm, 'wtSidList' | 'keyWords' | 'serviceImgs'> {
  id: Id
  keyWords?: string[] | null
  serviceImgs?: string[] | null
  /** 0 available, 1 closed, 2 pinned to the top of lists. */
  state: 0 | 1 | 2
  /** 1 pinned to the top of lists, 2 will be pinned later. */
  isTop?: 0 | 1 | 2 | null
  /** The first day at the top of lists, if the service will be pinned later. Otherwise unused. */
  remainingTime?: string | null
  /** Remaining time at the top of lists. */
  remainingTimeMap?: Record<'days' | 'hours' | 'minutes', number> | null
}

/** The company of a service, as customers see it. */
export interface ServiceCompany extends Pick<Company, 'logo' | 'fullName' | 'companyImgs' | 'companyVideos'> {
  /** Member id of the company's owner. */
  memberId: Id
  businessType: 1 | 2
  phone: string
  /** URL of a video of the company's premises. */
  companyHuanJingVideo?: string | null
  /** Years on the platform, formatted for display. */
  enterYears?: number | string | null
  serviceCity?: string | null
}

/** A service, as customers see it. */
export interface ServiceDetail extends OwnService {
  /** 1 if the caller has favourited it. */
  isCollection?: Code<0 | 1> | null
  company: ServiceCompany
  otherServices?: { id: Id; serviceImgs?: string[] | null; vcName: string }[] | null
}

declare module 'contract' {
  interface Services {
    'GET house/getServiceInfo': { request: { id: Id }; response: ServiceDetail | null }
    /** The company's services. `type`: 1 all, 2 pinned to the top of lists, 3 closed. */
    'GET house/getList': { request: { cid: Id; type: 1 | 2 | 3 }; response: OwnService[] | null }
    /**
     * Creates or changes a service, and returns its id. To change more than its state, send all fields that were
     * loaded.
     */
    'POST house/addOrUpdService': {
      request: ServiceForm | (ServiceDetail & Pick<ServiceForm, 'wtSidList'>) | { id: string; state: 0 | 1 }
      response: Id | null
    }
    /** Adds the service with this id to the caller's favourites. */
    'POST waiterCollection/addHouse/:id': { response: null }
    'POST waiterCollection/removeHouse/:id': { response: null }
  }
}
