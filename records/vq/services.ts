import type { CompanyVideo } from 'contract/vq/enterprises'

/** What a housekeeping or repair company offers, as its form writes it. */
export interface ServiceForm {
  id?: string
  cid: string
  title: string
  /** In yuan; -1 is negotiable. */
  salaryLow: number
  salaryUp: number
  keyWords: string[]
  serviceImgs: string[]
  vcId: string
  vcName: string
  /** "周一至周五" */
  serviceDate: string
  /** "08:00-18:00" */
  serviceTime: string
  serviceCity: string
  serviceCode: string
  /** HTML. */
  serviceIntro: string
}

/** As its company lists it. */
export interface OwnService extends ServiceForm {
  id: string
  /** 0 offered, 1 closed, 2 stands above the others. */
  state: 0 | 1 | 2
  isTop: 0 | 1
  remainingTimeMap: Record<'days' | 'hours' | 'minutes', number>
}

/** The company behind a service, as customers read of it. */
export interface ServiceCompany {
  memberId: string
  businessType: 1 | 2
  phone: string
  logo: string
  fullName: string
  /** Joined by commas. */
  companyImgs: string
  companyVideos: CompanyVideo[]
  enterYears: string
  serviceCity: string
}

/** As customers read it. */
export interface ServiceDetail extends OwnService {
  isCollection: 0 | 1
  company: ServiceCompany
  otherServices: { id: string; serviceImgs: string[]; vcName: string }[]
}
