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
