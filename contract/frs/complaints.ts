import type { Code, Id, Listed } from '../values'
import type { AdCard } from './ads'

/** What someone holds against an advertisement, as its owner sees it. */
export interface AdComplaint {
  id: Id
  /** Names of the reasons. */
  reasonName: string
  message: string
  /** Pictures joined by ",". */
  img?: string | null
  publishType: 1 | 2
  /** Only in lists. */
  vaxiAdsPublishDTO?: AdCard
}
/** The owner's appeal against a complaint, which `adsPublishId` names, while it is being checked. */
export interface FiledAppeal extends Words {
  id: Id
  type: Code<1>
  publishType: 1 | 2
  adsPublishId: Id
}

/** Up to 6 pictures, joined by ",". */
interface Words {
  message: string
  img: string
}
/** Against an advertisement (1), a brand promotion (2), a boss's need (3), a boss (4) or an entrepreneur (5). What else is reported has no kind. */
export type BusinessReport = Words & {
  type: 2
  /** Ids of entries of the dictionary of reasons, joined by ",". */
  reasonId: string
} & (
    | { publishType: 1 | 2; adsPublishId: Id }
    | { publishType: 3 | 4 | 5; reportUserId: Id }
    | { publishType?: undefined }
  )
/** Against the other one in a conversation: a boss (4) or an entrepreneur (5). */
export interface ConversationReport extends Words {
  type: 2
  publishType: 4 | 5
  reportUserId: Id
  /** The reason itself. */
  reasonName: string
}
/** Against a complaint, which `adsPublishId` names (1), or against the freezing of the account (3). */
export type BusinessAppeal = Words & ({ type: 1; publishType: 1 | 2; adsPublishId: Id } | { type: 3; publishType: 1 })

declare module 'contract' {
  interface Business {
    /** Refused with `msg` "数据库中已存在该记录" to those who have reported it before. */
    'POST vaxicomplaint': { ask: BusinessReport | ConversationReport | BusinessAppeal; answer: null }
    /**
     * Those against the member's own advertisements (2), with `publishType` only against brand promotions; or the appeals
     * against them (1).
     */
    'GET vaxicomplaint/page': {
      ask: { page: number; limit: number; type: 1 | 2; publishType?: 2 }
      answer: Listed<AdComplaint | FiledAppeal>
    }
    'GET vaxicomplaint/:id': { answer: AdComplaint }

    /** A suggestion from an ad dealer (1) or a boss (3), with up to 6 pictures. */
    'POST vaximessage': { ask: Words & { type: Code<1 | 3> }; answer: null }
  }
}
