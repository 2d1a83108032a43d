import type { Code, Id } from '../values'
import type { ServiceCategory } from './categories'
import type { Company } from './enterprises'

/** What a housekeeping or repair company offers, as its form writes it. */
export interface ServiceForm {
  /** The company. */
  cid: Id
  title: string
  /** In yuan; `salaryLow` -1 is negotiable, whatever `salaryUp` says. */
  salaryLow: number | string
  salaryUp?: number | string | null
  /** Up to 5. */
  keyWords: string[]
  /** Addresses of 1 to 6 pictures. */
  serviceImgs: string[]
  /** The category, as a list of one, and its id and `nickname`. */
  wtSidList: ServiceCategory[]
  vcId: Id
  vcName: string
  /** "周一至周五" */
  serviceDate: string
  /** "08:00-18:00" */
  serviceTime: string
  /** The city's name and its code. */
  serviceCity: string
  serviceCode: string
  /** HTML. */
  serviceIntro: string
  /** Where it is shown: 1 everywhere, 2 in its city. New ones have 2. */
  settlementType: 1 | 2
  /** Empty and 0 in new ones; they come back as they are. */
  momey: string
  type: string
  postId: number
}

/** As its company lists it. */
export interface OwnService extends Omit<ServiceForm, 'wtSidList' | 'keyWords' | 'serviceImgs'> {
  id: Id
  keyWords?: string[] | null
  serviceImgs?: string[] | null
  /** 0 offered, 1 closed, 2 above the others. */
  state: 0 | 1 | 2
  /** 1 while days above the others are paid for. */
  isTop?: 0 | 1 | null
  /** How long they still last. */
  remainingTimeMap?: Record<'days' | 'hours' | 'minutes', number> | null
}

/** The company behind a service, as customers read of it. Pages hand it on as JSON text in the query `company`. */
export interface ServiceCompany extends Pick<Company, 'logo' | 'fullName' | 'companyImgs' | 'companyVideos'> {
  /** The company as a member: whom to write to. */
  memberId: Id
  businessType: 1 | 2
  phone: string
  /** Address of a video of the place. */
  companyHuanJingVideo?: string | null
  /** How long it has been here, in words. */
  enterYears?: number | string | null
  serviceCity?: string | null
}

/** As customers read it. The key `list` holds the one that its company is about to change. */
export interface ServiceDetail extends OwnService {
  /** 1: among the reader's favourites. */
  isCollection?: Code<0 | 1> | null
  company: ServiceCompany
  /** What else the company offers. */
  otherServices?: { id: Id; serviceImgs?: string[] | null; vcName: string }[] | null
}

declare module 'contract' {
  interface Services {
    'GET house/getServiceInfo': { ask: { id: Id }; answer: ServiceDetail | null }
    /** The company's own. `type`: 1 all, 2 those above the others, 3 closed ones. */
    'GET house/getList': { ask: { cid: Id; type: 1 | 2 | 3 }; answer: OwnService[] | null }
    /** A new one, a changed one with all that was read of it, or just its state. The answer is its id. */
    'POST house/addOrUpdService': {
      ask: ServiceForm | (ServiceDetail & Pick<ServiceForm, 'wtSidList'>) | { id: string; state: 0 | 1 }
      answer: Id | null
    }
    /** The path ends with the service's id. */
    'POST waiterCollection/addHouse/:id': { answer: null }
    'POST waiterCollection/removeHouse/:id': { answer: null }
  }
}
