/** One message of a conversation in the services mini-app. */
export interface ServicesChatMessage {
  id: string
  title: string
  content: string
  fromMemberId: string
  toMemberId: string
  /** 0 text, 2 WeChat exchange, 3 résumé exchange, 4 marked as unsuitable. */
  flag: number | string
  /** Of an exchange: 0 waits for the receiver, 1 accepted, 2 refused. */
  isAgree?: number
  time1: number
}

/** What a conversation is about and what has been exchanged in it, as one of the two sees it. */
export interface OperationInfo {
  id: string
  /** Position, to the job seeker. */
  userCpId?: string
  userCpName?: string
  /** In yuan a month; -1 is negotiable. */
  userCpSalaryLow?: number
  userCpSalaryUp?: number
  userCompanyName?: string
  userCompanyPhone?: string
  userCpTags?: string[]
  /** HTML. */
  userCpDescr?: string
  /** The line under the card. */
  userCpRemark?: string
  /** Résumé, to the employer. */
  vitaeId?: string
  vitaePhone?: string
  header?: string
  intentionNames?: string
  userInfo?: string
  cpUserRemark?: string
  /** Service of a company, to the customer. */
  userServiceId?: string
  userServiceCover?: string
  userServiceTitle?: string
  userServicePhone?: string
  /** Customer, to the company. */
  serviceUserPhone?: string
  /** Master, to the customer. */
  userWaiterSkills?: string
  userWaiterAge?: string
  userWaiterInfo?: string
  userWaiterPhone?: string
  /** 1: used already. Résumé, WeChat and "unsuitable"; single digits the job seeker's, double ones the employer's. */
  flag1: number
  flag11: number
  flag2: number
  flag22: number
  flag3: number
  flag33: number
}

/** A short reply that is kept for one kind of conversation. */
export interface Phrase {
  id?: string
  content: string
  type: string
}

/** One entry of a member's exchange with the staff. */
export interface ThreadMessage {
  id: string
  /** The text, or the address of the picture. */
  content: string
  type: string
  /** 0 by the member, 1 by the staff. */
  status: 0 | 1
  /** 1: a picture. */
  tupian: 0 | 1
  times: string
  header: string
}

export interface SystemNotice {
  id: string
  text: string
  time: string
}

export interface RecommendedCompany {
  id: string
  fullName: string
  /** How long it has been here. */
  enterYears: string
  /** Joined by commas. */
  companyImgs: string
  companyIntro: string
}

/** What a member has written, in short. */
export interface CreationRecord {
  images: string[]
  count: number
}

/** One conversation in a list of the services mini-app, and of the host's messages tab. */
export interface ServicesChatListEntry {
  targetMemberId: string
  /** The other's role: 1 housekeeping company, 2 repair company, 3 employer, 4 master, 5 personal user. */
  targetType: number
  operationId: string
  phone: string
  header: string
  nickname: string
  /** Beside the name: the company, or what the other came for. */
  title1: string
  /** The position. */
  title2: string
  title: string
  content: string
  flag: number | string
  /** 2 while something is unread. */
  isRead: 1 | 2
  notReadNum: number
  createTime: string
  /** 2 when the user began it. */
  tag: 1 | 2
}

/** The texts that people agree to, as HTML. */
export interface AgreementTexts {
  /** Privacy rules. */
  yinsi: string
  /** User agreement. */
  denglu: string
  /** Partners and what they receive. */
  disanfang: string
  /** The platform's qualifications. */
  guanyu: string
  /** Work agreement of masters. */
  shifu: string
  /** Work agreement of housekeeping. */
  jiazheng: string
}

/** What can be ordered to one's door; `cid` names its group, "-1" leads to all of them. */
export interface ServiceCategory {
  id: string
  cid: string
  nickname: string
  icon: string
}
export interface ServiceGroup {
  id: string
  nickname: string
  subList: ServiceCategory[]
}

/** One card of the home feed and of the home search. */
export interface HomeFeedItem {
  id: string
  /** 1 position, 2 article, 3 master, 4 service. */
  type: 1 | 2 | 3 | 4
  title: string
  /** Salary, price or experience. */
  subtitle: string
  address: string
  addressInfo: string
  tags: string[]
  header: string
  nickname: string
  cover: string
  /** The picture that makes the card tall. */
  image: string
  createTime: string
}

/** A position as lists show it. */
export interface PositionRow {
  id: string
  postName: string
  province: string
  pcity: string
  city: string
  /** In yuan a month; -1 is negotiable. */
  salaryLow: number
  salaryUp: number
  expRequire: string
  minEducation: string
  skill: string[]
  jieshaoId: string
  jieshaoName: string
  jieshaoHeader: string
  gongsiName: string
}

/** A master as lists show them. */
export interface MasterRow {
  waiterId: string
  waiterMemberId: string
  waiterName: string
  waiterHeader: string
  waiterPhone: string
  waiterAge?: number
  waiterExperience: string
  waiterXueli: string
  waiterProvince: string
  waiterCity: string
  waiterCounty: string
  waiterKeyWords: string[]
}

interface Near {
  id: string
  image: string
}
/** What lies around a place. */
export type NearbyItem = Near &
  (
    | {
        type: 1
        cpId: string
        cpName: string
        cpHeader: string
        cpSalaryLow: number
        cpSalaryUp: number
        cpProvince: string
        cpCity: string
        cpArea: string
        cpCompanyName: string
        cpExpRequire: string
        cpMinEducation: string
      }
    | {
        type: 2
        serviceId: string
        serviceImgs: string[]
        serviceTitle: string
        serviceCompanyName: string
        serviceKeyWords: string[]
      }
    | ({ type: 3 } & MasterRow)
  )

/** What a role is about, told before someone applies for it. */
export interface IntroRecord {
  /** The picture before the video starts, or in its place. */
  cover: string
  video: string
  mainTitle: string
  mainContent: string
  advantages: IntroPoint[]
  cases: IntroCase[]
  faqs: IntroPoint[]
}
export interface IntroPoint {
  title: string
  content: string
}
/** Someone's success. */
export interface IntroCase extends IntroPoint {
  cover: string
  name: string
}

/** Someone in the services mini-app, as they see themselves. */
export interface Member {
  id: string
  nickname: string
  phone: string
  header: string
}
