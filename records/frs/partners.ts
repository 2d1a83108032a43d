/** What the two sides of a partnership exchange: a boss's needs, and what entrepreneurs offer. */

export interface Industry {
  id: string
  name: string
  sonIndustryList: IndustryPart[]
}
export interface IndustryPart {
  id: string
  name: string
}
/** An industry with those of its parts that were chosen. */
export interface ChosenIndustry extends IndustryPart {
  selectedErji: IndustryPart[]
}

/** What a partner brings: money, resources, advice. "1" when they do. */
export type Contribution = 'giveMoney' | 'givePower' | 'giveLive'
export type Contributions = Record<Contribution, '0' | '1'>

/** The company behind a boss, as its owner sees it. */
export interface BossCompany extends CompanyCard {
  id: string
  registeredAddress: string
  contactName: string
  contactPhone: string
  legalPersonName: string
  legalIdCardFront: string
  legalIdCardBack: string
  businessItem: string
  mainBusiness: string
  annualTax: string
  isStartup: '0' | '1'
  /** Up to three pictures, joined by ",". */
  qualification: string
}
/** What everyone may know of it. */
export interface CompanyCard {
  /** Its owner. */
  userId: string
  logo: string
  name: string
  actualAddress: string
  scale: string
  registeredYears: string
}

export interface ProjectVideo {
  cover: string
  video: string
}
export interface ProjectCard {
  id: string
  projectName: string
  industryField: string
  investmentAmount: string
  teamNum: string
  /** Province, city and district joined by "-". */
  region: string
  imgs: string[]
  videos: ProjectVideo[]
  createDate: string
}
export interface Project extends ProjectCard {
  projectDetail: string
  /** Who may read the business plan: "1" everyone, "0" investors. */
  isVisibility: '0' | '1'
  /** Empty for whoever may not. */
  bpFileUrl: string
  hasPlan: boolean
  areaId: string
  /** Who publishes it. */
  header: string
  name: string
  companyName: string
}

/** Days that were paid for, as the owner of an entry sees them. */
export interface Term {
  /** 0 when it isn't shown to others. */
  remainingDays: number
  /** "2027-01-22 10:30:00"; the empty text before the first payment. */
  endTime: string
  /** A transfer for it is being checked. */
  inReview: boolean
}
interface NeedText extends Contributions {
  id: string
  experience: string
  needIntro: string
  vaxiIndustryEntityVoList: ChosenIndustry[]
}
/** A boss's own need. */
export interface OwnNeed extends NeedText, Term {
  projectId: string
  projectName: string
  /** 3: not shown to others. */
  status: 1 | 3
  vaxiProjectInfoEntity: { region: string } | null
}
/** A need as others see it. */
export interface PartnerNeed extends NeedText {
  /** The boss. */
  userId: string
  experienceText: string
  industryLevelTextList: string[]
  vaxiCompanyDTO: CompanyCard
  vaxiProjectInfoDTO: ProjectCard | null
  userEntity: {
    id: string
    username: string
    header: string
    vaxiUserContextEntity: { sex: 1 | 2; introduction: string }
  }
}

interface PublicationText extends Contributions {
  id: string
  investableAmount: string
  investableTime: string
  /** Pictures of certificates, joined by ",". */
  zhengshu: string
  myIntro: string
  vaxiIndustryEntityVoList: ChosenIndustry[]
}
/** What an entrepreneur offers, as others see it. */
export interface EntrepreneurPublication extends PublicationText {
  userId: string
  username: string
  header: string
  /** 2 a woman. */
  sex: 1 | 2
  introduction: string
  /** Province, city and district joined by "-". */
  address: string
}
/** One's own. */
export interface OwnPublication extends EntrepreneurPublication, Term {
  /** 1: not shown to others. */
  state: 0 | 1
}

/** For how long an entry is shown. */
export interface PaidTerm {
  data: string
  /** In yuan. */
  money: string
}
