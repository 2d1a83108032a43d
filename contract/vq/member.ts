import type { Code, Id } from '../values'

/** Someone in the services mini-app, as they see themselves. */
export interface Member {
  id: Id
  nickname: string
  phone: string
  /** Address of the picture. */
  header?: string | null
  /** 1 male, 2 female. */
  sex?: Code<1 | 2> | '' | null
  /** "1990-05-01" */
  birthdate?: string | null
  /** Not empty when a pay password is set; nobody reads more out of it. */
  zhifupassword?: string | null
  /** The balance in yuan, which can be withdrawn too. */
  money: number | string
  isVip?: Code<0 | 1> | null
  /** "2026-12-31" */
  vipEndTime?: string | null
  /** A master hears new orders read out: 1 on, 0 off. */
  message14?: Code<0 | 1> | null
}

/** The other one in a conversation. */
export interface ChatPartner extends Pick<Member, 'id' | 'nickname' | 'phone' | 'header'> {
  positionId?: Id | null
}

/** Red dots: true while something new waits there. */
export interface UnreadFlags {
  /** The messages in the tab frame. */
  homePageMessage?: boolean | null
  /** System notices. */
  myPageInform?: boolean | null
  /** Conversations by role: recruiting enterprise, job seeker, master, housekeeping company, repair company. */
  companyChat?: boolean | null
  searchJobChat?: boolean | null
  waiterChat?: boolean | null
  houseServiceChat?: boolean | null
  maintainServiceChat?: boolean | null
  /** The customer service. */
  advise?: boolean | null
}

declare module 'contract' {
  interface Services {
    /** `code` "401" and no member while nobody is logged in. `userid`: only the pay page of a position sends it. */
    'POST member/selectMember': { ask: { userid?: Id }; answer: Member | null }
    /** The same member without `code` and `data`. `cancelType`: only the profile form sends it. */
    'POST member/searchGetId': { ask: { cancelType?: 1 }; bare: Member }
    /** `positionId`: the operation info that the chat holds already, or empty. */
    'POST member/searchByMid': { ask: { mId: Id; positionId: Id | '' }; bare: ChatPartner }
    /** `nickname`: up to 5 characters. `birthdate` is empty while unknown. */
    'POST member/updateMember': {
      ask: { header: string; nickname: string; sex: Code<1 | 2> | '' | null; birthdate: string }
      answer: null
    }
    'GET home/redHits': { answer: UnreadFlags | null }
  }
}
